import path from 'node:path';
import { defineConfig } from 'vite';
import application from '../../../vite.config.ts';

const here = (name: string) => path.join(import.meta.dirname, name);

export default defineConfig({
  root: import.meta.dirname,
  publicDir: here('../../../public'),
  resolve: application.resolve,
  define: application.define,
  worker: { format: 'es' },
  build: {
    outDir: '../../../dist/bench',
    emptyOutDir: true,
    target: 'es2023',
    rolldownOptions: {
      ...application.build?.rolldownOptions,
      input: [here('index.html'), here('companion.html')],
    },
  },
});
