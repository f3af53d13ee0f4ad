import type { Server } from 'node:http';

/**
 * Browsers and proxies wait for an answer before they ask again on the same connection. Whoever does not
 * can have thousands of requests open with a few packets, and is cut off.
 */
export const refusePipelines = (server: Server): void => {
  server.prependListener('request', ({ socket }, response) => {
    // An answer gets its connection once those before it are written.
    if (!response.socket) socket.destroy();
  });
};
