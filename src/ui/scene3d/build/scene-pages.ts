import { build, type Plugin, type Rolldown } from 'vite';
import { scenePage } from './scene-html.ts';
import { SCENE_SCRIPTS_FILE } from './scene-scripts.ts';

/** Makes `import page from './x.scene?page'` the text of a page that holds the whole scene. */
export const scenePages = (): Plugin => {
  const hashes = new Set<string>();
  return {
    name: 'scene-pages',
    load: async function (id) {
      const entry = /^(.+\.scene\.ts)\?page$/.exec(id)?.[1];
      if (!entry) return null;
      const { code, moduleIds } = await bundle(entry);
      for (const file of moduleIds) this.addWatchFile(file);
      const { html, scriptHash } = scenePage(code);
      hashes.add(scriptHash);
      return `export default ${JSON.stringify(html)};`;
    },
    generateBundle: function () {
      this.emitFile({
        type: 'asset',
        fileName: SCENE_SCRIPTS_FILE,
        source: JSON.stringify([...hashes].sort()),
      });
    },
  };
};

const bundle = async (entry: string): Promise<Rolldown.OutputChunk> => {
  const result = await build({
    configFile: false,
    logLevel: 'warn',
    define: { 'process.env.NODE_ENV': '"production"' },
    resolve: { tsconfigPaths: true },
    build: {
      write: false,
      copyPublicDir: false,
      target: 'es2022',
      lib: { entry, formats: ['iife'], name: 'scene' },
    },
  });
  const [first] = [result].flat() as Rolldown.RolldownOutput[];
  return first!.output[0];
};
