// Found by the build, so a picture that is not drawn yet is simply absent here.
const files: Record<string, string | undefined> = import.meta.glob(
  ['/assets/zizu/*.webp', '/assets/zizu/med/*-still.webp'],
  { eager: true, query: '?url', import: 'default' },
);

/** Scenes carry a number in front of their name: "home-idle" is 03-home-idle-still.webp. */
const SCENE_FILE = /\/\d\d-([a-z-]+)-still\.webp$/;
const POSE_FILE = /\/zizu-([a-z]+)\.webp$/;

const pictures = new Map(
  Object.entries(files).map(([path, url]) => [
    (SCENE_FILE.exec(path) ?? POSE_FILE.exec(path))?.[1] ?? path,
    url,
  ]),
);

export const zizuPicture = (name: string): string | undefined => pictures.get(name);
