import type { FastifyInstance } from 'fastify';

/** The files of the server's own small pages, which are built into it. */
export const serveTexts = (
  app: FastifyInstance,
  texts: readonly [path: string, type: string, content: string][],
): void => {
  for (const [path, type, content] of texts) {
    app.get(path, { config: { access: 'open' } }, (_request, reply) =>
      reply.type(`${type}; charset=utf-8`).send(content),
    );
  }
};
