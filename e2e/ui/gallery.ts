import fs from 'node:fs';
import http from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { build, loadConfigFromFile, mergeConfig, type PluginOption } from 'vite';
import { scenePages } from '@/ui/scene3d/build/scene-pages';
import { readSceneScripts } from '@/ui/scene3d/build/scene-scripts';
import { securityHeaders } from '../../server/http/headers';
import { temporaryFolder } from '../support/browser';

export type Gallery = {
  /** The address of one section, with further parameters of the gallery. */
  address: (section: string, parameters?: Record<string, string>) => string;
  close: () => void;
};

/** The gallery as it would be released, under the application's own content policy. */
export const openGallery = async (): Promise<Gallery> => {
  const folder = temporaryFolder();
  await buildGallery(folder);
  const headers = securityHeaders(readSceneScripts(folder));
  const server = http.createServer((request, response) => {
    const name = new URL(request.url ?? '/', 'http://gallery').pathname;
    const file = path.join(folder, name);
    if (!fs.existsSync(file)) {
      response.writeHead(404).end();
      return;
    }
    response.writeHead(200, { ...headers, 'Content-Type': TYPES[path.extname(name)] });
    fs.createReadStream(file).pipe(response);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;
  return {
    address: (section, parameters = {}) =>
      `http://127.0.0.1:${port}/gallery.html?${new URLSearchParams({ section, ...parameters })}`,
    close: () => {
      server.close();
      server.closeAllConnections();
      fs.rmSync(folder, { recursive: true, force: true });
    },
  };
};

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.png': 'image/png',
  '.wav': 'audio/wav',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

const buildGallery = async (outDir: string) => {
  const loaded = await loadConfigFromFile({ command: 'build', mode: 'production' });
  const config = loaded?.config ?? {};
  await build(
    mergeConfig(
      { ...config, plugins: (config.plugins ?? []).filter((plugin) => !OWN.has(nameOf(plugin))) },
      {
        configFile: false,
        logLevel: 'error',
        plugins: [scenePages()],
        build: { outDir, emptyOutDir: true, rolldownOptions: { input: 'gallery.html' } },
      },
    ),
  );
};

const OWN = new Set(['offline-files', 'scene-pages']);

const nameOf = (plugin: PluginOption): string =>
  plugin && typeof plugin === 'object' && 'name' in plugin ? String(plugin.name) : '';
