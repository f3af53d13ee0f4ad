import { build, type InlineConfig, type Plugin, type Rolldown, runnerImport } from 'vite';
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
    ...SHARED,
    define: { 'process.env.NODE_ENV': '"production"' },
    plugins: [madeModules()],
    build: {
      write: false,
      copyPublicDir: false,
      target: 'es2022',
      // Most of the time goes into the made modules, as it should.
      rolldownOptions: { checks: { pluginTimings: false } },
      lib: { entry, formats: ['iife'], name: 'scene' },
    },
  });
  const [first] = [result].flat() as Rolldown.RolldownOutput[];
  return first!.output[0];
};

/**
 * Runs `x.made.ts` here and now, and lets the page have the text that it exports. So a phone does
 * not reckon again, at every visit, what always comes out the same.
 */
const madeModules = (): Plugin => ({
  name: 'made-modules',
  load: async function (id) {
    if (!id.endsWith('.made.ts')) return null;
    const { module, dependencies } = await runnerImport<{ default: string }>(id, SHARED);
    for (const file of dependencies) this.addWatchFile(file);
    return `export default ${JSON.stringify(module.default)};`;
  },
});

const SHARED: InlineConfig = {
  configFile: false,
  logLevel: 'warn',
  resolve: { tsconfigPaths: true },
};
