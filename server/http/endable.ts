/**
 * Ends a reply with the request's signal, also one that has begun: Node 20 soon forgets the signal then, and
 * would read on for as long as the other side sends.
 */
export const endable =
  (fetch: typeof globalThis.fetch): typeof fetch =>
  async (target, init) => {
    const reply = await fetch(target, init);
    if (!reply.body || !init?.signal) return reply;
    const { signal } = init;
    const { status, headers } = reply;
    return new Response(reply.body.pipeThrough(new TransformStream(), { signal }), {
      status,
      headers,
    });
  };
