import fs from 'node:fs';
import path from 'node:path';

/** Stands beside the built application's pages. */
export const SCENE_SCRIPTS_FILE = 'scene-scripts.json';

/** What the content policy of a build must let through: 'sha256-…' for each scene's script. */
export const readSceneScripts = (buildFolder: string): readonly string[] => {
  const file = path.join(buildFolder, SCENE_SCRIPTS_FILE);
  return fs.existsSync(file) ? JSON.parse(fs.readFileSync(file, 'utf8')) : [];
};
