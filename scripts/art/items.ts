/** Every file under `assets/` that is made here, with what it is made from. */
import sharp from 'sharp';
import { exercisePictures } from '../../design/exercises';
import { soundFile, sounds } from '../../design/sounds';
import { fingerprint, type Source } from './inputs';
import { type Entry, pictures } from './pictures';
import { QUALITY, renderLoop, renderSheet, renderStill } from './render';
import type { Studio } from './studio';

export interface Item {
  file: string;
  kind: 'stills' | 'loops' | 'sounds' | 'exercises';
  /** tells what it is made from; another print means that it would come out differently */
  print(): Promise<string>;
  render(studio: () => Promise<Studio>): Promise<Uint8Array>;
}

/** Sounds and stills come first, so that a whole set exists early. */
export const items: Item[] = [
  ...Object.keys(sounds).map(soundItem),
  ...exercisePictures.map(exerciseItem),
  ...pictures.map(stillItem),
  ...pictures.flatMap(loopItem),
];

function soundItem(name: string): Item {
  return {
    file: `assets/sounds/${name}.wav`,
    kind: 'sounds',
    print: () => fingerprint([['design/sounds/index', 'soundFile']]),
    render: async () => soundFile(name),
  };
}

function exerciseItem({ file, svg }: (typeof exercisePictures)[number]): Item {
  const quality = { quality: 82, smartSubsample: true };
  return {
    file: `assets/${file}.webp`,
    kind: 'exercises',
    print: () => fingerprint([['design/exercises/index', 'exercisePictures']], quality),
    render: () => sharp(Buffer.from(svg())).webp(quality).toBuffer(),
  };
}

const code = ({ source }: Entry): Source[] => [source, ['scripts/art/perform', 'perform']];

function stillItem(picture: Entry): Item {
  const { file, format = 'webp', sheet } = picture;
  const draw = sheet ? renderSheet : renderStill;
  return {
    file: `assets/${file}.${format}`,
    kind: 'stills',
    print: () => fingerprint(code(picture), sheet ? QUALITY.sheets : QUALITY.stills),
    render: async (studio) => draw(await studio(), picture),
  };
}

function loopItem(picture: Entry): Item[] {
  const { loop } = picture;
  if (!loop) return [];
  const print = () => fingerprint(code(picture), [QUALITY.loops, QUALITY.short]);
  return [
    {
      file: `assets/${loop.file}.webp`,
      kind: 'loops',
      print,
      render: async (studio) => renderLoop(await studio(), picture, loop, await print()),
    },
  ];
}
