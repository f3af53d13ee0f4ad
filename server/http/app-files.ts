import { createHash } from 'node:crypto';
import fs from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import zlib from 'node:zlib';

/** One file of the built application as it is sent. */
export type AppFile = {
  file: string;
  type: string;
  size: number;
  tag: string;
  cacheControl: string;
  /** Ready bodies by content encoding; empty for what does not shrink (pictures, sounds, fonts). */
  packed: ReadonlyMap<Encoding, Buffer>;
};

export type AppFiles = {
  /** The file behind the path of an address, or null when there is none. */
  find: (urlPath: string) => Promise<AppFile | null>;
  /** Packs every text file, so that the first visitor does not wait for it. */
  prepare: () => Promise<void>;
};

export type Encoding = 'br' | 'gzip';

const TYPES: Record<string, string> = {
  css: 'text/css; charset=utf-8',
  glb: 'model/gltf-binary',
  html: 'text/html; charset=utf-8',
  ico: 'image/x-icon',
  jpg: 'image/jpeg',
  js: 'text/javascript; charset=utf-8',
  json: 'application/json',
  m4a: 'audio/mp4',
  mjs: 'text/javascript; charset=utf-8',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  ogg: 'audio/ogg',
  png: 'image/png',
  svg: 'image/svg+xml',
  ttf: 'font/ttf',
  txt: 'text/plain; charset=utf-8',
  wasm: 'application/wasm',
  wav: 'audio/wav',
  webm: 'video/webm',
  webmanifest: 'application/manifest+json',
  webp: 'image/webp',
  woff: 'font/woff',
  woff2: 'font/woff2',
};
const SHRINKS = /^text\/|json|javascript|svg|wasm|gltf|font\/ttf/;
const MIN_PACKED_BYTES = 1024;
const UNSAFE_SEGMENT = /^\.|[\\/:\0]/;

const brotli = promisify(zlib.brotliCompress);
const gzip = promisify(zlib.gzip);
const packers: Record<Encoding, (bytes: Buffer) => Promise<Buffer>> = {
  br: (bytes) =>
    brotli(bytes, {
      params: {
        [zlib.constants.BROTLI_PARAM_QUALITY]: zlib.constants.BROTLI_MAX_QUALITY,
        [zlib.constants.BROTLI_PARAM_SIZE_HINT]: bytes.byteLength,
      },
    }),
  gzip: (bytes) => gzip(bytes, { level: zlib.constants.Z_BEST_COMPRESSION }),
};

export const createAppFiles = (folder: string): AppFiles => {
  const root = path.resolve(folder);
  // Beside the build and named by content: the work is done once per build, not once per start.
  const packedFolder = `${root}-packed`;
  const known = new Map<string, { mark: string; entry: Promise<AppFile> }>();

  const load = async (file: string, relative: string): Promise<AppFile | null> => {
    const stats = await fs.stat(file).catch(() => null);
    if (!stats?.isFile()) return null;
    const mark = `${stats.mtimeMs} ${stats.size}`;
    const cached = known.get(file);
    if (cached?.mark === mark) return cached.entry;
    const entry = describe(file, relative, packedFolder);
    known.set(file, { mark, entry });
    entry.catch(() => known.delete(file));
    return entry;
  };

  return {
    find: async (urlPath) => {
      const segments = safeSegments(urlPath);
      if (!segments) return null;
      const last = segments.at(-1) ?? '';
      // Screens have addresses of their own; the application reads them after it has started.
      const relative = last.includes('.') ? segments : ['index.html'];
      return load(path.join(root, ...relative), relative.join('/'));
    },
    prepare: async () => {
      const entries = await fs.readdir(root, { recursive: true, withFileTypes: true });
      const files = entries.filter((entry) => entry.isFile() && SHRINKS.test(typeOf(entry.name)));
      await Promise.all(
        files.map((entry) => {
          const file = path.join(entry.parentPath, entry.name);
          return load(file, path.relative(root, file).split(path.sep).join('/'));
        }),
      );
      await removeStale(packedFolder, known);
    },
  };
};

/** The decoded parts of a path, or null when one of them could lead out of the folder. */
const safeSegments = (urlPath: string): string[] | null => {
  try {
    const segments = urlPath.split('/').slice(1).map(decodeURIComponent);
    if (segments.at(-1) === '') segments.pop();
    return segments.some((segment) => segment === '' || UNSAFE_SEGMENT.test(segment))
      ? null
      : segments;
  } catch {
    return null;
  }
};

const typeOf = (name: string): string =>
  TYPES[path.extname(name).slice(1).toLowerCase()] ?? 'application/octet-stream';

const describe = async (file: string, relative: string, packedFolder: string): Promise<AppFile> => {
  const bytes = await fs.readFile(file);
  const tag = createHash('sha256').update(bytes).digest('hex').slice(0, 32);
  const type = typeOf(file);
  const packed = new Map<Encoding, Buffer>();
  if (SHRINKS.test(type) && bytes.byteLength >= MIN_PACKED_BYTES) {
    const encodings = Object.keys(packers) as Encoding[];
    const bodies = await Promise.all(
      encodings.map((encoding) => packOnce(packedFolder, tag, encoding, bytes)),
    );
    for (const [index, encoding] of encodings.entries()) {
      const body = bodies[index];
      if (body && body.byteLength < bytes.byteLength) packed.set(encoding, body);
    }
  }
  return {
    file,
    type,
    size: bytes.byteLength,
    tag,
    packed,
    // Names under assets/ change with their content; everything else must be asked for again.
    cacheControl: relative.startsWith('assets/')
      ? 'public, max-age=31536000, immutable'
      : 'no-cache',
  };
};

const packOnce = async (
  folder: string,
  tag: string,
  encoding: Encoding,
  bytes: Buffer,
): Promise<Buffer> => {
  const file = path.join(folder, `${tag}.${encoding}`);
  const kept = await fs.readFile(file).catch(() => null);
  if (kept) return kept;
  const body = await packers[encoding](bytes);
  // Renamed into place, since another server may be reading the same folder.
  const draft = `${file}.${process.pid}`;
  await fs
    .mkdir(folder, { recursive: true })
    .then(() => fs.writeFile(draft, body))
    .then(() => fs.rename(draft, file))
    .catch(() => {});
  return body;
};

const removeStale = async (
  folder: string,
  known: ReadonlyMap<string, { entry: Promise<AppFile> }>,
) => {
  const entries = await Promise.all([...known.values()].map(({ entry }) => entry));
  const tags = new Set(entries.map(({ tag }) => tag));
  const kept = await fs.readdir(folder).catch(() => []);
  await Promise.all(
    kept
      .filter((name) => !tags.has(path.parse(name).name))
      .map((name) => fs.rm(path.join(folder, name), { force: true })),
  );
};
