import fs from 'node:fs';
import path from 'node:path';
import { build, loadConfigFromFile, mergeConfig, type PluginOption } from 'vite';
import { type RunningServer, startServer } from '../../server/start';
import { temporaryFolder } from '../support/browser';
import { clock } from '../support/moment';

/** The navigator over stand-in screens, built and served like the application itself. */
export const servePage = async (): Promise<RunningServer> => {
  const folder = temporaryFolder();
  const appDir = path.join(folder, 'app');
  // The test runner's own mode would build React as it is for developers, many times slower.
  process.env.NODE_ENV = 'production';
  const loaded = await loadConfigFromFile({ command: 'build', mode: 'production' });
  const { plugins = [], ...config } = loaded?.config ?? {};
  await build(
    mergeConfig(
      { ...config, plugins: plugins.filter((plugin) => !isFor(plugin, 'offline-files')) },
      {
        configFile: false,
        logLevel: 'error',
        root: path.resolve('e2e/navigation/page'),
        publicDir: path.resolve('public'),
        build: { outDir: appDir, emptyOutDir: true },
      },
    ),
  );
  const server = await startServer({
    dataDir: path.join(folder, 'data'),
    appDir,
    local: true,
    clock,
  });
  return {
    url: server.url,
    close: async () => {
      await server.close();
      fs.rmSync(folder, { recursive: true, force: true });
    },
  };
};

const isFor = (plugin: PluginOption, name: string): boolean =>
  plugin !== null && typeof plugin === 'object' && 'name' in plugin && plugin.name === name;
