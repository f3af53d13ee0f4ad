/** Every file under `assets/` that is made here, with what it is made from. */
import { soundFile, sounds } from '../../design/sounds';
import { fingerprint, type Source } from './inputs';
import { pictures } from './pictures';
import { QUALITY, renderLoop, renderSheet, renderStill } from './render';
import type { Studio } from './studio';

export interface Item {
  file: string;
  kind: 'stills' | 'loops' | 'sounds';
  /** what it is made from */
  print: string;
  render(studio: () => Promise<Studio>): Promise<Uint8Array>;
}

export async function listItems(): Promise<Item[]> {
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
