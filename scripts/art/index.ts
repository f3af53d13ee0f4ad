/**
 * Renders the pictures and sounds of the application from their sources into `assets/`.
 *   npm run art                    everything that has changed
 *   npm run art -- stills          still pictures only; `loops` and `sounds` work the same way
 *   npm run art -- wave home       what has these words in its path
 * An interrupted loop goes on where it stopped.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { soundFile, sounds } from '../../design/sounds';
import { fingerprint, type Source } from './inputs';
import { pictures } from './pictures';
import { QUALITY, renderLoop, renderSheet, renderStill } from './render';
import { openStudio, type Studio } from './studio';

const RECORD = 'assets/art.json';

interface Item {
  file: string;
  kind: 'stills' | 'loops' | 'sounds';
  /** what it is made from */
  print: string;
  render(studio: () => Promise<Studio>): Promise<Uint8Array>;
}

async function list(): Promise<Item[]> {
  const items: Item[] = [];
  for (const picture of pictures) {
    const { loop, sheet } = picture;
    const made: Source[] = [picture.source, ['scripts/art/perform', 'perform']];
    const file = `assets/${picture.file}.${picture.format ?? 'webp'}`;
    const draw = sheet ? renderSheet : renderStill;
    const print = await fingerprint(made, sheet ? QUALITY.sheets : QUALITY.stills);
    items.push({
      file,
      kind: 'stills',
      print,
      render: async (studio) => draw(await studio(), picture),
    });
    if (loop) {
      const print = await fingerprint(made, QUALITY.loops);
      const render: Item['render'] = async (studio) =>
        renderLoop(await studio(), picture, loop, print);
      items.push({ file: `assets/${loop.file}.webp`, kind: 'loops', print, render });
    }
  }
  const print = await fingerprint([['design/sounds/index', 'soundFile']]);
  for (const name of Object.keys(sounds)) {
    const file = `assets/sounds/${name}.wav`;
    items.push({ file, kind: 'sounds', print, render: async () => soundFile(name) });
  }
  // Sounds and stills first, so that a whole set exists early.
  return items.sort((a, b) => b.kind.localeCompare(a.kind));
}

function readRecord(): Record<string, string> {
  try {
    return JSON.parse(readFileSync(RECORD, 'utf8'));
  } catch {
    return {};
  }
}

/** Read again each time, so that two runs for different pictures do not undo each other's notes. */
function remember(file: string, print: string) {
  const record = { ...readRecord(), [file]: print };
  const sorted = Object.fromEntries(Object.entries(record).sort(([a], [b]) => a.localeCompare(b)));
  writeFileSync(RECORD, `${JSON.stringify(sorted, null, 2)}\n`);
}

const asked = process.argv.slice(2);
const wanted = (item: Item) =>
  !asked.length || asked.some((word) => word === item.kind || item.file.includes(word));

const record = readRecord();
const due = (await list()).filter((item) => wanted(item) && record[item.file] !== item.print);
console.log(due.length ? `${due.length} to render` : 'Everything is up to date');
let opened: Promise<Studio> | undefined;
const studio = () => {
  opened ??= openStudio();
  return opened;
};
for (const { file, print, render } of due) {
  const start = Date.now();
  const made = await render(studio);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, made);
  remember(file, print);
  const seconds = ((Date.now() - start) / 1000).toFixed(0);
  console.log(`${file}  ${(made.length / 1000).toFixed(0)} kB  ${seconds} s`);
}
await (await opened)?.close();
