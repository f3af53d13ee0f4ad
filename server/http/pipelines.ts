import type { Server } from 'node:http';
import type { Socket } from 'node:net';

const MAX_UNANSWERED = 20;

/**
 * Browsers and proxies wait for an answer before they ask again on the same connection. Whoever does not
 * can have thousands of requests open with a few packets, and is cut off.
 */
export const refusePipelines = (server: Server): void => {
  const unanswered = new WeakMap<Socket, number>();
  const count = (socket: Socket, change: number): number => {
    const sum = (unanswered.get(socket) ?? 0) + change;
    unanswered.set(socket, sum);
    return sum;
  };
  server.prependListener('request', ({ socket }, response) => {
    if (count(socket, 1) > MAX_UNANSWERED) socket.destroy();
    response.once('close', () => count(socket, -1));
  });
};
