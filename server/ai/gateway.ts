import type { z } from 'zod';
import type { ModelService } from './settings';

export type Question<Answer> = {
  instructions: string;
  /** Sent as JSON. Only what the consent text names belongs here. */
  input: object;
  jpeg?: Uint8Array;
  /** Strict services want every member required: use `nullable`, not `optional`. */
  answer: z.ZodType<Answer>;
};

type Call = {
  service: ModelService;
  model: string;
  signal: AbortSignal;
  fetch: typeof fetch;
};

/** The one place where a model is called. Its errors hold the whole request: see `describeFailure`. */
export const callModel = async <Answer>(
  { service, model, signal, fetch }: Call,
  { instructions, input, jpeg, answer }: Question<Answer>,
): Promise<Answer> => {
  // A server without a model never loads them.
  const [{ generateText, Output }, { createOpenAICompatible }] = await Promise.all([
    import('ai'),
    import('@ai-sdk/openai-compatible'),
  ]);
  // The library would write them to the standard output, which scripts read.
  globalThis.AI_SDK_LOG_WARNINGS = false;
  const provider = createOpenAICompatible({
    name: 'model',
    baseURL: service.baseUrl,
    apiKey: service.apiKey,
    supportsStructuredOutputs: true,
    fetch: (url, init) => fetch(url, { ...init, redirect: 'error' }),
  });
  const text = { type: 'text', text: JSON.stringify(input) } as const;
  const pictures = jpeg ? [{ type: 'image', image: jpeg, mediaType: 'image/jpeg' } as const] : [];
  // Without a limit of tokens: some models refuse one, others spend it on their thoughts.
  const { output } = await generateText({
    model: provider.chatModel(model),
    system: instructions,
    messages: [{ role: 'user', content: [text, ...pictures] }],
    output: Output.object({ schema: answer }),
    maxRetries: 0,
    abortSignal: signal,
  });
  return output;
};

/** Its kind and status, and nothing of what was sent or answered. */
export const describeFailure = (error: unknown): Error => {
  const { name, statusCode } = (error ?? {}) as { name?: unknown; statusCode?: unknown };
  const kind = typeof name === 'string' ? name : 'Error';
  return new Error(typeof statusCode === 'number' ? `${kind} ${statusCode}` : kind);
};
