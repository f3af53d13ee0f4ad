import { bin, has, run } from './run.mjs';

const PACKAGE = 'better-sqlite3';

/** What a compilation needs, each with the commands that would do. */
const TOOLS = {
  'Python 3': ['python3'],
  make: ['make'],
  'a C++ compiler': ['c++', 'g++', 'clang++'],
};

/**
 * The server's SQLite is machine code for one version of Node. Whenever it does not load, as after a
 * change of that version, it is fetched or compiled again.
 */
export const ensureSqlite = async () => {
  if (await loads()) return;
  console.error(`Installing the server's SQLite for Node ${process.versions.node} …`);
  await run(`../../${bin('prebuild-install')}`, [], {
    quiet: true,
    cwd: `node_modules/${PACKAGE}`,
  });
  if (await loads()) return;

  const missing = Object.keys(TOOLS).filter((tool) => !TOOLS[tool].some(has));
  if (missing.length > 0) {
    fail(
      `No prebuilt one was found, and to compile it this machine lacks: ${missing.join(', ')}.\n` +
        'On Debian: apt-get install python3 make g++. On a Mac: xcode-select --install.',
    );
  }
  console.error('No prebuilt one was found. Compiling it, which takes a minute or two …');
  // From npm 12 on this does nothing unless package.json names the package in `allowScripts`.
  const { output } = await run('npm', ['rebuild', PACKAGE], {
    quiet: true,
    env: { npm_config_build_from_source: 'true', JOBS: 'max' },
  });
  if (await loads()) return;
  fail(
    `${output}\nThe server's SQLite could not be compiled. It needs 500 MB of memory and the headers ` +
      `of Node ${process.versions.node}: where they cannot be downloaded, set npm_config_nodedir to the ` +
      'folder that holds include/node.',
  );
};

const loads = async () =>
  (await run(process.execPath, ['-e', `require('${PACKAGE}')(':memory:')`], { quiet: true })).ok;

const fail = (message) => {
  console.error(message);
  process.exit(1);
};
