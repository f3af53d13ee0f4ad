// Found by the build, so a picture that is not drawn yet is simply absent here.
const files: Record<string, string | undefined> = import.meta.glob(
  ['/assets/icons3d/**/*.webp', '/assets/brand/*.png'],
  { eager: true, query: '?url', import: 'default' },
);

export const brandIconPicture = (file: string): string | undefined =>
  files[`/assets/icons3d/${file}.webp`];

export const brandIconMotion = (file: string): string | undefined =>
  files[`/assets/icons3d/motion/${file}.webp`];

export const brandPicture = (file: string): string | undefined =>
  files[`/assets/brand/${file}.png`];
