import { createHash } from 'node:crypto';

export type ScenePage = {
  html: string;
  /** The one script that this page may run, as a content policy names it. */
  scriptHash: string;
};

/** One document with all that a scene needs; it can ask no network for more. */
export const scenePage = (code: string): ScenePage => {
  const script = inlineScript(code);
  const scriptHash = `sha256-${createHash('sha256').update(script).digest('base64')}`;
  const policy = `default-src 'none'; script-src '${scriptHash}'; img-src data: blob:; base-uri 'none'; form-action 'none'`;
  const html = [
    '<!doctype html>',
    '<html lang="en">',
    '<head>',
    '<meta charset="utf-8">',
    `<meta http-equiv="Content-Security-Policy" content="${policy}">`,
    '<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">',
    '<title>Scene</title>',
    '</head>',
    '<body>',
    '<canvas id="c"></canvas>',
    `<script>${script}</script>`,
    '</body>',
    '</html>',
  ].join('\n');
  return { html, scriptHash };
};

/** The code as a browser reads it between script tags, which is what it takes the hash of. */
const inlineScript = (code: string): string => {
  const script = code.replace(/\r\n?/g, '\n').replace(/<\/(script)/gi, '<\\/$1');
  // After these characters a browser no longer ends the script where it ends.
  if (script.includes('<!--')) throw new Error('A scene script must not hold "<!--"');
  return script;
};
