import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { offlineFiles } from './scripts/build/offline-files.ts';
import { startFiles } from './scripts/build/start-files.ts';
import { DEPLOYMENT_FILE, readDeploymentSettings } from './src/platform/deployment/settings.ts';
import { scenePages } from './src/ui/scene3d/build/scene-pages.ts';

const API = process.env.API_URL ?? 'http://127.0.0.1:4173';

// Packages ship a file for the web beside the one for phones, told apart by its ending.
const extensions = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'];

// Loading these files changes nothing, so the first download holds only those that it uses, and
// not the controls, charts and rigs that stand in the same index.
const ONLY_DEFINITIONS =
  /\/(design\/companion\/core|src\/features|src\/ui\/(canvas|charts|controls|hooks|icons|pickers))\/.*\.tsx?$/;

// They stand in a folder of their own, which is fetched and packed only when somebody asks for it.
const MODEL_FILES = /@mediapipe\/pose\/|@litertjs\/core\/wasm\//;

const deployment = readDeploymentSettings(process.env);

export default defineConfig({
  plugins: [
    react(),
    scenePages(),
    {
      name: 'deployment-file',
      apply: 'build',
      generateBundle() {
        const source = JSON.stringify(deployment);
        this.emitFile({ type: 'asset', fileName: DEPLOYMENT_FILE, source });
      },
    },
    startFiles({
      modules: /src\/app\/(application\.ts|boot\/index\.tsx)$|sqlite-wasm\/dist\/index\.mjs$/,
    }),
    offlineFiles({ worker: 'src/platform/offline/service-worker.ts', publicDir: 'public' }),
  ],
  resolve: {
    tsconfigPaths: true,
    alias: [{ find: /^react-native$/, replacement: 'react-native-web' }],
    extensions,
  },
  // Without the endings the development server prepares the phones' files and stops.
  optimizeDeps: { rolldownOptions: { resolve: { extensions } } },
  define: { global: 'globalThis', __DEPLOYMENT__: deployment },
  worker: { format: 'es' },
  // Never the next free port: the browser would show none of the entries there.
  server: { strictPort: true, proxy: { '^/(v1|media|vendor/\\w+-callback)/': { target: API } } },
  build: {
    outDir: 'dist/app',
    target: 'es2023',
    // An inlined picture or font would need a looser content policy.
    assetsInlineLimit: 0,
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      output: {
        assetFileNames: ({ originalFileNames: [source = ''] }) =>
          `assets/${MODEL_FILES.test(source) ? 'models/' : ''}[name]-[hash][extname]`,
      },
      treeshake: { moduleSideEffects: [{ test: ONLY_DEFINITIONS, sideEffects: false }] },
    },
  },
});
