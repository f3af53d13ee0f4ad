/** The pictures are built into the server, so that it needs no folder beside it. */
const files: Record<string, string> = import.meta.glob('/assets/exercises/*.webp', {
  eager: true,
  query: '?inline',
  import: 'default',
});

export const PICTURES: ReadonlyMap<string, Buffer> = new Map(
  Object.entries(files).map(([path, dataUrl]) => [
    path.slice(path.lastIndexOf('/') + 1),
    Buffer.from(dataUrl.slice(dataUrl.indexOf(',') + 1), 'base64'),
  ]),
);
