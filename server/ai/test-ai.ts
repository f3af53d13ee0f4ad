/*
 * Starts a scripted model and a real server that uses it, then signs in Sara with the purposes
 * granted.
 */
import { inspect } from 'node:util';
import { onTestFinished } from 'vitest';
import { CONSENT_PURPOSES, type ConsentPurpose } from '@/data/ai/purposes';
import { startTestServer } from '../test-server';
import type { ModelService } from './settings';
import { startScriptedModel } from './test-model';

/** A real server with a scripted model, and somebody signed in who has granted these purposes. */
export const startWithModel = async (
  purposes: readonly ConsentPurpose[] = [],
  service: Partial<ModelService> = {},
) => {
  const model = await startScriptedModel();
  // Needs a running test, at whose end the model is closed.
  onTestFinished(model.close);
  /** As the console would print it. */
  const log: string[] = [];
  // `service` is spread last, so its fields replace the scripted ones.
  const server = await startTestServer({
    ai: { ...model.service, ...service },
    // With `depth: null` nested causes are printed too, so a test can search all of them.
    onFailure: (where, error) => log.push(`${where} ${inspect(error, { depth: null })}`),
  });
  const join = async (name: string) => {
    const { access_token: token } = await server.signIn(name);
    for (const purpose of purposes) {
      const { version } = CONSENT_PURPOSES[purpose];
      await server.call('POST', `/v1/me/consents/${purpose}`, { version }, { token });
    }
    return token;
  };
  return { server, model, log, join, token: await join('Sara') };
};
