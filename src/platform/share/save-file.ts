/**
 * For browsers without a share sheet: puts a text among the person's downloads. Without the mark at its
 * beginning some spreadsheets take Persian, Arabic and Turkish letters for others.
 */
export const saveTextFile = (name: string, text: string, type: string): void =>
  saveFile(name, new Blob(['\ufeff', text], { type: `${type};charset=utf-8` }));

export const saveBase64File = (name: string, base64: string, type: string): void =>
  saveFile(name, new Blob([bytesOf(base64)], { type }));

export const saveFile = (name: string, content: Blob): void => {
  const address = URL.createObjectURL(content);
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
  // Some browsers read the file only after the click has been handled.
  setTimeout(() => URL.revokeObjectURL(address), READ_WITHIN_MS);
};

export const bytesOf = (base64: string): Uint8Array<ArrayBuffer> => {
  const signs = atob(base64);
  // A loop, because a megabyte goes through here between a tap and its share sheet.
  const bytes = new Uint8Array(signs.length);
  for (let index = 0; index < signs.length; index += 1) bytes[index] = signs.charCodeAt(index);
  return bytes;
};

const READ_WITHIN_MS = 60_000;
