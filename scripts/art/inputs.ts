/** Tells whether a picture or sound would come out as it did before, from the code that makes it. */
import { createHash } from 'node:crypto';
import { bundle, from } from './bundle';

/** A module of the project, and the name of something in it. */
export type Source = [module: string, name: string];

const joined = new Map<string, Promise<string>>();

/** Only what is needed is joined, without names and comments, so that nothing else changes the print. */
export async function fingerprint(sources: Source[], quality: object = {}): Promise<string> {
  const code = sources
    .map(([module, name]) => `export { ${name} } from ${from(module)};`)
    .join('\n');
  if (!joined.has(code)) joined.set(code, bundle(code, true));
  const hash = createHash('sha256')
    .update(await joined.get(code)!)
    .update(JSON.stringify(quality));
  return hash.digest('hex').slice(0, 16);
}
