// Loaded before each script, since an old Node may not be able to read the script itself.
const oldest = require('../../package.json').engines.node.replace('>=', '');

if (process.versions.node.localeCompare(oldest, 'en', { numeric: true }) < 0) {
  console.error(`Zelmo needs Node ${oldest} or newer. This is Node ${process.versions.node}.`);
  // "npm test" ends with its count here too.
  if (process.env.npm_lifecycle_event === 'test') console.log('0 passed, 1 failed');
  process.exit(1);
}
