/** Joins a piece of code and all that it needs, and nothing else, into one script. */
import { build, type Rollup } from 'vite';

const ENTRY = '\0entry';
const ROOT = new URL('../../', import.meta.url).pathname;

/** A module of the project, as the text of an import. */
export const from = (module: string): string => JSON.stringify(`${ROOT}${module}.ts`);

/** Calls without effects of their own: what nobody uses of them can be left out. */
const DESCRIBE = [
  'scene',
  'still',
  'moving',
  'icon',
  'face',
  'shot',
  'wordmark',
  'glass',
  'mirrored',
];

/** With `spare`, also drops what only runs at the start of a module. Such code is to be read, not run. */
export async function bundle(code: string, spare = false): Promise<string> {
  const result = (await build({
    configFile: false,
    logLevel: 'error',
    plugins: [
      {
        name: 'entry',
        enforce: 'pre',
        resolveId: (id) => (id === ENTRY ? id : undefined),
        load: (id) => (id === ENTRY ? code : undefined),
      },
    ],
    build: {
      write: false,
      minify: true,
      target: 'es2022',
      modulePreload: false,
      rollupOptions: {
        input: ENTRY,
        external: spare ? [/^three/] : [],
        preserveEntrySignatures: 'strict',
        treeshake: !spare || {
          moduleSideEffects: (id) => id === ENTRY,
          propertyReadSideEffects: false,
          manualPureFunctions: DESCRIBE,
        },
      },
    },
  })) as Rollup.RollupOutput;
  return result.output[0].code;
}
