/**
 * Renders the pictures and sounds of the application from their sources into `assets/`.
 *   npm run art                    everything that has changed
 *   npm run art -- stills          still pictures only; `loops`, `sounds` and `exercises` work the same way
 *   npm run art -- wave home       what has these words in its path
 *   npm run art -- sheet           all finished stills on one sheet, without rendering
 * An interrupted loop goes on where it stopped.
 */
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { type Item, items } from './items';
import { drawSheet } from './sheet';
import { openStudio, type Studio, stageCode } from './studio';

const RECORD = 'assets/art.json';
const SHEET = '.cache/art/sheet.png';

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

async function renderDue(asked: string[]) {
  const wanted = (item: Item) =>
    !asked.length || asked.some((word) => word === item.kind || item.file.includes(word));
  const record = readRecord();
  const code = await stageCode();
  const due: Item[] = [];
  for (const item of items.filter(wanted)) {
    if (record[item.file] !== (await item.print())) due.push(item);
  }
  console.log(due.length ? `${due.length} to render` : 'Everything is up to date');

  // Otherwise a file could be noted as made from code that it was not made from.
  if ((await stageCode()) !== code) throw new Error('The sources have just changed: start again');

  let opened: Promise<Studio> | undefined;
  const studio = () => {
    opened ??= openStudio(code);
    return opened;
  };
  // Two at a time: while one is written as a file, the next is already on stage.
  const queue = due.values();
  const work = async () => {
    for (const { file, print, render } of queue) {
      const start = Date.now();
      const made = await render(studio);
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(file, made);
      remember(file, await print());
      const seconds = ((Date.now() - start) / 1000).toFixed(0);
      console.log(`${file}  ${(made.length / 1000).toFixed(0)} kB  ${seconds} s`);
    }
  };
  await Promise.all([work(), work()]);
  await (await opened)?.close();
}

const asked = process.argv.slice(2);
if (asked[0] === 'sheet') {
  const stills = items.filter(({ kind }) => kind === 'stills').map(({ file }) => file);
  await drawSheet(stills, SHEET);
  console.log(SHEET);
} else await renderDue(asked);
