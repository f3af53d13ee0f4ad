import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';

// Packages ship a file for the web beside the one for phones, told apart by its ending.
const extensions = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'];

export default defineConfig({
  plugins: [react()],
  resolve: {
    tsconfigPaths: true,
    alias: [{ find: /^react-native$/, replacement: 'react-native-web' }],
    extensions,
  },
  optimizeDeps: { rolldownOptions: { resolve: { extensions } } },
  define: { global: 'globalThis' },
  build: {
    outDir: 'dist/app',
    target: 'es2023',
    // An inlined picture or font would need a looser content policy.
    assetsInlineLimit: 0,
  },
});
