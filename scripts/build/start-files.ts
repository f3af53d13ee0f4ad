import type { HtmlTagDescriptor, Plugin, Rolldown } from 'vite';

type StartOptions = {
  /** Modules that every start imports, though only after other code has run. */
  modules: RegExp;
};

/** Names in the page itself what every start needs, so that it all comes side by side. */
export const startFiles = ({ modules }: StartOptions): Plugin => ({
  name: 'start-files',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (html, { bundle = {} }) => {
      const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
      const wanted = new Set(
        chunks.filter(({ moduleIds }) => moduleIds.some((id) => modules.test(id))),
      );
      // A set goes on to what is added while it is walked.
      for (const { imports } of wanted) {
        for (const name of imports) wanted.add(bundle[name] as Rolldown.OutputChunk);
      }
      const sheets = new Set(
        [...wanted].flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? [])]),
      );
      return [
        ...[...wanted].map(({ fileName }) => link(fileName, { rel: 'modulepreload' })),
        ...[...sheets].map((name) => link(name, { rel: 'stylesheet' })),
      ].filter(({ attrs }) => !html.includes(`"${attrs?.href}"`));
    },
  },
});

const link = (name: string, attrs: Record<string, string>): HtmlTagDescriptor => ({
  tag: 'link',
  injectTo: 'head',
  attrs: { ...attrs, crossorigin: true, href: `/${name}` },
});
