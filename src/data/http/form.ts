/** A file as a phone names it; here the address is a data URI that holds the bytes. */
export type FilePart = { uri: string; name: string; type: string };
export type FormPart = string | FilePart | { blob: Blob };

export const encodeForm = (parts: Readonly<Record<string, FormPart>>): FormData => {
  const form = new FormData();
  for (const [name, part] of Object.entries(parts)) {
    if (typeof part === 'string') form.append(name, part);
    else if ('blob' in part) form.append(name, part.blob);
    else form.append(name, fileBlob(part), part.name);
  }
  return form;
};

const BASE64_URI = /^data:[^,]*;base64,/;

const fileBlob = ({ uri, type }: FilePart): Blob => {
  if (!BASE64_URI.test(uri)) throw new Error('A file part needs a base64 data URI');
  const bytes = atob(uri.replace(BASE64_URI, ''));
  return new Blob([Uint8Array.from(bytes, (char) => char.charCodeAt(0))], { type });
};
