import { defineConfig } from 'vite';

export default defineConfig({
  root: import.meta.dirname,
  resolve: { tsconfigPaths: true },
  worker: { format: 'es' },
  build: { outDir: '../../../dist/bench', emptyOutDir: true, target: 'es2023' },
});
