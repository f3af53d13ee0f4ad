/*
 * Plays the team over real HTTP: it records each request and answers with the status that a test
 * has set.
 */
import { once } from 'node:events';
import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';

/** A team on this machine, for tests and pictures. Its `status` null never answers. */
export const startReceiver = async () => {
  const state = {
    status: 200 as number | null,
    received: [] as { body: string; headers: IncomingHttpHeaders }[],
  };
  const server = createServer(async (request, reply) => {
    // Recorded before the status is looked at, so an unanswered request counts too.
    state.received.push({ body: await text(request), headers: request.headers });
    if (state.status !== null) reply.writeHead(state.status, { Location: '/elsewhere' }).end();
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  // The same object that the handler reads, so setting `status` works at once.
  return Object.assign(state, {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/calls`,
    close: () => {
      server.close();
      // Unanswered requests would otherwise keep the server from closing.
      server.closeAllConnections();
    },
  });
};
