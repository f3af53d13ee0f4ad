import { createHash } from 'node:crypto';
import fs from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import zlib from 'node:zlib';
import { type Encoding, MIN_PACKED_BYTES } from './finish';

/** A file of the built application with its ready bodies, the smallest first. */
export type PackedFile = { type: string; tag: string; bodies: [Encoding, Buffer][] };

/** What shrinks; pictures, sounds and web fonts do not. */
const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.data': 'application/octet-stream',
  '.glb': 'model/gltf-binary',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.mjs': 'text/javascript; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.tflite': 'application/octet-stream',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
};

/** Many megabytes that few ask for: packed at the first request, and only in the quick way. */
const MODELS = path.join('assets', 'models', path.sep);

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

/**
 * Packs every file that shrinks, so that the first visitor does not wait for it, and gives the way to
 * find one. A file that has changed since is packed again.
 */
export const packFiles = async (root: string) => {
  // Beside the build and named by content: the work is done once per build, not once per start.
  const packedFolder = `${root}-packed`;
  const known = new Map<string, { mark: string; entry: Promise<PackedFile> }>();

  const find = async (file: string): Promise<PackedFile | null> => {
    const type = TYPES[path.extname(file)];
    if (!type) return null;
    const stats = await fs.stat(file).catch(() => null);
    if (!stats?.isFile() || stats.size < MIN_PACKED_BYTES) return null;
    const mark = `${stats.mtimeMs} ${stats.size}`;
    const cached = known.get(file);
    if (cached?.mark === mark) return cached.entry;
    const isModel = path.relative(root, file).startsWith(MODELS);
    const entry = isModel ? packQuickly(file, type) : pack(file, type, packedFolder);
    known.set(file, { mark, entry });
    entry.catch(() => known.delete(file));
    return entry;
  };

  const all = await fs.readdir(root, { recursive: true });
  const names = all.filter((name) => !name.startsWith(MODELS));
  await removeStale(
    packedFolder,
    await Promise.all(names.map((name) => find(path.join(root, name)))),
  );
  return find;
};

const tagOf = (bytes: Buffer) => createHash('sha256').update(bytes).digest('hex').slice(0, 32);

const packQuickly = async (file: string, type: string): Promise<PackedFile> => {
  const bytes = await fs.readFile(file);
  return { type, tag: tagOf(bytes), bodies: [['gzip', await gzip(bytes)]] };
};

const pack = async (file: string, type: string, packedFolder: string): Promise<PackedFile> => {
  const bytes = await fs.readFile(file);
  const tag = tagOf(bytes);
  const bodies = await Promise.all(
    (Object.keys(packers) as Encoding[]).map(
      async (encoding): Promise<[Encoding, Buffer]> => [
        encoding,
        await packOnce(packedFolder, tag, encoding, bytes),
      ],
    ),
  );
  return { type, tag, bodies };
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

const removeStale = async (folder: string, files: readonly (PackedFile | null)[]) => {
  const tags = new Set(files.map((file) => file?.tag));
  const kept = await fs.readdir(folder).catch(() => []);
  await Promise.all(
    kept
      .filter((name) => !tags.has(path.parse(name).name))
      .map((name) => fs.rm(path.join(folder, name), { force: true })),
  );
};
