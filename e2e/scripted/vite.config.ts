import { mergeConfig, type Plugin } from 'vite';
import application from '../../vite.config.ts';

const scriptedEntry: Plugin = {
  name: 'scripted-entry',
  transformIndexHtml: {
    order: 'pre',
    handler: (html) => html.replace('/src/main.tsx', '/e2e/scripted/main.ts'),
  },
};

export default mergeConfig(application, {
  plugins: [scriptedEntry],
  build: { outDir: 'dist/scripted' },
});
