import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { build, type Plugin } from 'vite';

type OfflineOptions = { worker: string; publicDir: string };

/** Other ways of running SQLite, which its package brings along, and what only the server reads. */
const NEVER_ASKED_FOR = /sqlite3-(worker1|opfs)|^(scene-scripts|deployment)\./;

/** Fetched once the application runs: there are many, and it starts without them. */
const CAN_WAIT = /^assets\/.*\.(webp|png|wav)$/;

/** Fetched only by the feature that needs them. */
const MODELS = 'assets/models/';

/** Writes `sw.js`, the service worker, with the names of all files of the finished build. */
export const offlineFiles = ({ worker, publicDir }: OfflineOptions): Plugin => {
  let outDir = '';
  return {
    name: 'offline-files',
    apply: 'build',
    configResolved: (config) => {
      outDir = path.resolve(config.root, config.build.outDir);
    },
    writeBundle: async (_options, bundle) => {
      const hash = createHash('sha256');
      const files = ['/'];
      const models: string[] = [];
      const later: { name: string; size: number }[] = [];
      for (const [name, file] of Object.entries(bundle).sort(([a], [b]) => (a < b ? -1 : 1))) {
        hash.update(name).update(file.type === 'chunk' ? file.code : file.source);
        if (name === 'index.html' || NEVER_ASKED_FOR.test(name)) continue;
        if (name.startsWith(MODELS)) {
          models.push(`/${name}`);
        } else if (file.type === 'asset' && CAN_WAIT.test(name)) {
          later.push({ name: `/${name}`, size: file.source.length });
        } else {
          files.push(`/${name}`);
        }
      }
      for (const name of listFiles(publicDir)) {
        hash.update(name).update(fs.readFileSync(path.join(publicDir, name)));
        files.push(`/${name}`);
      }
      // The small ones first: icons and still pictures, before those that move.
      later.sort((a, b) => a.size - b.size);
      await build({
        configFile: false,
        logLevel: 'warn',
        resolve: { tsconfigPaths: true },
        define: {
          __APP_FILES__: JSON.stringify(files),
          __APP_PICTURES__: JSON.stringify(later.map(({ name }) => name)),
          __APP_MODELS__: JSON.stringify(models),
          __APP_VERSION__: JSON.stringify(hash.digest('hex').slice(0, 12)),
        },
        build: {
          outDir,
          emptyOutDir: false,
          copyPublicDir: false,
          lib: { entry: worker, formats: ['es'], fileName: () => 'sw.js' },
        },
      });
    },
  };
};

const listFiles = (folder: string): string[] =>
  fs
    .readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => path.relative(folder, path.join(entry.parentPath, entry.name)))
    .sort();
