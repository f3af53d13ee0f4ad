import { once } from 'node:events';
import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import type { ModelService } from './settings';

export type Asked = {
  model: string;
  instructions: string;
  // biome-ignore lint/suspicious/noExplicitAny: read like any JSON
  input: any;
  jpeg: Buffer | null;
  /** The whole request. */
  body: string;
  headers: IncomingHttpHeaders;
  /** The caller hung up before it was answered. */
  isAborted: boolean;
};

/**
 * An object is answered as JSON, a text as it stands, a number as that status; null never answers, and
 * undefined never comes to an end.
 */
export type Scripted = object | string | number | null | undefined;

type Part = { text?: string; image_url?: { url: string } };

/** A model service on this machine, for tests and pictures. Give its `service` to the server as `ai`. */
export const startScriptedModel = async () => {
  const state = {
    answer: (_asked: Asked): Scripted | Promise<Scripted> => 500,
    asked: [] as Asked[],
  };
  const server = createServer(async (request, reply) => {
    const asked = readAsked(await text(request), request.headers);
    state.asked.push(asked);
    reply.on('close', () => {
      asked.isAborted = !reply.writableEnded;
    });
    const answer = await state.answer(asked);
    if (answer === null) return;
    const headers = { 'Content-Type': 'application/json', Location: '/elsewhere' };
    if (typeof answer === 'number') {
      // Real services quote the request in their errors too.
      const message = `${asked.headers.authorization} ${asked.body}`;
      reply.writeHead(answer, headers).end(JSON.stringify({ error: { message } }));
      return;
    }
    if (answer === undefined) {
      reply.writeHead(200, headers).write(' ');
      return;
    }
    const content = typeof answer === 'string' ? answer : JSON.stringify(answer);
    const choices = [{ index: 0, finish_reason: 'stop', message: { role: 'assistant', content } }];
    reply.writeHead(200, headers).end(JSON.stringify({ id: 'answer', choices }));
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const service: ModelService = {
    baseUrl: `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1`,
    apiKey: 'the-key-of-the-tests',
    model: 'writes',
    visionModel: 'sees',
  };
  return Object.assign(state, {
    service,
    /** The same for a server that is started as a program. */
    env: {
      AI_BASE_URL: service.baseUrl,
      AI_API_KEY: 'the-key-of-the-tests',
      AI_MODEL: 'writes',
      AI_VISION_MODEL: 'sees',
    },
    close: () => {
      server.close();
      server.closeAllConnections();
    },
  });
};

export type ScriptedModel = Awaited<ReturnType<typeof startScriptedModel>>;

const readAsked = (body: string, headers: IncomingHttpHeaders): Asked => {
  const { model, messages } = JSON.parse(body);
  const { content } = messages[1];
  const [words, picture]: Part[] = typeof content === 'string' ? [{ text: content }] : content;
  const base64 = picture?.image_url?.url.split(',')[1];
  return {
    model,
    instructions: messages[0].content,
    input: JSON.parse(words?.text ?? '{}'),
    jpeg: base64 ? Buffer.from(base64, 'base64') : null,
    body,
    headers,
    isAborted: false,
  };
};

/** One food as a model lists it for a photo. */
export const seenFood = (name: string, grams = 200, values: object = {}) => ({
  name,
  portion_g_estimate: grams,
  per_portion: { energy_kcal: 300, protein_g: 20, carbs_g: 30, fat_g: 10, fiber_g: 4, ...values },
  confidence: 0.8,
  category: 'iranian',
});
