import { defineConfig } from 'vite';

export default defineConfig({
  resolve: { tsconfigPaths: true },
  build: {
    ssr: 'scripts/bench/main.ts',
    outDir: 'dist/bench-run',
    target: 'node20',
    copyPublicDir: false,
  },
});
