import { readServiceUrl } from '../http/service-url';

/** A service that speaks the chat completions protocol. */
export type ModelService = {
  baseUrl: string;
  apiKey?: string;
  model?: string;
  visionModel?: string;
  /** For all people together. */
  dailyCalls?: number;
  /** In place of each feature's own. */
  timeoutMs?: number;
};

export const readModelService = (env: NodeJS.ProcessEnv): ModelService | undefined => {
  if (!env.AI_BASE_URL) {
    if (env.AI_MODEL || env.AI_VISION_MODEL) throw new Error('A model needs AI_BASE_URL');
    return undefined;
  }
  if (!/^\d*$/.test(env.AI_DAILY_CALLS ?? '')) throw new Error('AI_DAILY_CALLS must be a number');
  return {
    baseUrl: readServiceUrl('AI_BASE_URL', env.AI_BASE_URL),
    apiKey: env.AI_API_KEY || undefined,
    model: env.AI_MODEL || undefined,
    visionModel: env.AI_VISION_MODEL || undefined,
    dailyCalls: env.AI_DAILY_CALLS ? Number(env.AI_DAILY_CALLS) : undefined,
  };
};
