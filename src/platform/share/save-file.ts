import { bytesOf } from './device';

/** For browsers without a share sheet: puts a text among the person's downloads. */
export const saveTextFile = (name: string, text: string, type: string): void =>
  save(name, new Blob([text], { type: `${type};charset=utf-8` }));

export const saveBase64File = (name: string, base64: string, type: string): void =>
  save(name, new Blob([bytesOf(base64)], { type }));

const save = (name: string, content: Blob) => {
  const address = URL.createObjectURL(content);
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
  // Some browsers read the file only after the click has been handled.
  setTimeout(() => URL.revokeObjectURL(address), READ_WITHIN_MS);
};

const READ_WITHIN_MS = 60_000;
