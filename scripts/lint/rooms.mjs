// Checks which room imports which, that no files import each other in a circle, and that time,
// chance and the browser are asked only where they may be. ARCHITECTURE.md tells the reasons.
import { execFileSync } from 'node:child_process';
import fs from 'node:fs';
import path from 'node:path';

const ALIASES = { '@/': 'src/', '@native/': 'native/', '@design/': 'design/' };
const IMPORT = /(?:\bfrom\s+|\bimport\s+|\bimport\()\s*'([^']+)'/g;

/** For each room, the first matching one counts: what it may import of the project's own files. */
const ROOMS = [
  { room: 'native/gelto-core/', may: ['native/gelto-core/', 'native/gelto-core-rn/'] },
  { room: 'native/', may: ['native/'] },
  { room: 'design/companion/core/', may: ['design/companion/core/'] },
  { room: 'design/', may: ['design/'] },
  { room: 'src/platform/', may: ['src/platform/'] },
  { room: 'src/data/', may: ['src/data/', 'src/platform/'] },
  { room: 'src/i18n/', may: ['src/i18n/', 'src/platform/'] },
  {
    room: 'src/ui/',
    may: ['src/ui/', 'src/i18n/', 'src/platform/', 'design/companion/core/'],
  },
  // The code of a 3D page runs apart from the application, and Zizu himself lives there.
  { room: 'src/features/', only: /\/scene\/|\.scene\.ts$/, may: ['src/', 'design/zizu/'] },
  {
    room: 'src/features/',
    may: ['src/', 'native/gelto-core-rn/', 'design/companion/core/'],
  },
  {
    room: 'src/',
    may: ['src/', 'native/gelto-core-rn/', 'design/companion/core/', 'package.json'],
  },
];

/** What only the platform and the composition may touch; everybody else is given it. */
const FACILITIES = [
  [/\bnew Date\(\)|\bDate\.now\(/, 'the time: take a Clock'],
  [/\bMath\.random\(/, 'chance: take a Random'],
  [/(?<![.\w])(setTimeout|setInterval|clearTimeout|clearInterval)\(/, 'timers: take Timers'],
  [
    /(?<![.\w'"])(navigator|localStorage|sessionStorage|Notification|AudioContext)\./,
    'the browser',
  ],
  [
    /\buseWindowDimensions\(\)\.width|\bwidth\b.*= useWindowDimensions\(/,
    "the window's width: take useAppSize",
  ],
];
/** Screens learn the type of the container here, which is made of their own features' services. */
const CLOSES_A_CIRCLE = { from: 'src/app/services/', to: 'src/app/composition/create-services.ts' };
const STATIC_IMPORT = /(?:\bfrom|^import)\s+'([^']+)'/gm;
const ENDINGS = ['', '.ts', '.tsx', '/index.ts', '/index.tsx'];

const MAY_USE_FACILITIES = ['src/platform/', 'src/app/composition/', 'src/main.tsx'];

const files = execFileSync(
  'git',
  ['ls-files', '-co', '--exclude-standard', 'src', 'server', 'native', 'design'],
  {
    encoding: 'utf8',
  },
)
  .split('\n')
  .filter((file) => /\.tsx?$/.test(file) && fs.existsSync(file));

const texts = new Map(files.map((file) => [file, fs.readFileSync(file, 'utf8')]));

const faults = [...texts].flatMap(([file, text]) => {
  const isTest = /\.test\.tsx?$|\/gallery\//.test(file);
  return isTest ? [] : [...importFaults(file, text), ...facilityFaults(file, text)];
});

faults.push(...circleFaults());

for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exit(1);

function importFaults(file, text) {
  const room = ROOMS.find(({ room, only }) => file.startsWith(room) && (only?.test(file) ?? true));
  if (!room) return [];
  return [...text.matchAll(IMPORT)].flatMap(([, specifier]) => {
    const target = resolveImport(file, specifier);
    if (!target) return [];
    if (
      !room.may.some((allowed) => `${target}/`.startsWith(allowed) || target.startsWith(allowed))
    ) {
      return [`${file}: ${room.room} does not import ${target}`];
    }
    return featureFaults(file, target);
  });
}

function featureFaults(file, target) {
  const feature = (name) => name.match(/^src\/features\/([^/]+)/)?.[1];
  const mine = feature(file);
  const other = feature(target);
  const inside =
    target.split('/').length > 3 && !/^src\/features\/[^/]+\/(records|components)$/.test(target);
  if (mine && other && mine !== other && inside) {
    return [`${file}: reach ${other} through its index, not ${target}`];
  }
  if (!file.startsWith('src/app/') && file !== 'src/main.tsx' && target.startsWith('src/app/')) {
    return target === 'src/app/services' ? [] : [`${file}: only @/app/services is open to others`];
  }
  return [];
}

function facilityFaults(file, text) {
  if (!file.startsWith('src/') || MAY_USE_FACILITIES.some((room) => file.startsWith(room)))
    return [];
  return text.split('\n').flatMap((line, index) => {
    if (/^\s*(\/\/|\*|\/\*)/.test(line)) return [];
    return FACILITIES.filter(([use]) => use.test(line)).map(
      ([, what]) => `${file}:${index + 1}: does not ask for ${what}`,
    );
  });
}

/** Imports of types count too: such a circle is as hard to read, and soon becomes a real one. */
function circleFaults() {
  const found = [];
  const done = new Set();
  const way = [];
  const visit = (file) => {
    if (way.includes(file)) {
      found.push(`a circle of imports: ${[...way.slice(way.indexOf(file)), file].join(' → ')}`);
    } else if (!done.has(file)) {
      way.push(file);
      importsOf(file).forEach(visit);
      done.add(way.pop());
    }
  };
  files.forEach(visit);
  return found;
}

function importsOf(file) {
  const targets = [...texts.get(file).matchAll(STATIC_IMPORT)].flatMap(([, specifier]) => {
    const base = resolveImport(file, specifier)?.replace(/\/$/, '');
    return ENDINGS.map((ending) => base + ending).find((name) => texts.has(name)) ?? [];
  });
  const { from, to } = CLOSES_A_CIRCLE;
  return [...new Set(targets)].filter((target) => !(file.startsWith(from) && target === to));
}

function resolveImport(file, specifier) {
  if (specifier.startsWith('.')) return path.posix.join(path.posix.dirname(file), specifier);
  const alias = Object.keys(ALIASES).find((prefix) => specifier.startsWith(prefix));
  return alias ? ALIASES[alias] + specifier.slice(alias.length) : null;
}
