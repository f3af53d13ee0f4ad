import { readServiceUrl } from '../http/service-url';

/** Who has taken on the calls. */
export type CareCallTeam = {
  url: string;
  token?: string;
  /** The English names of the makers whose users are offered a call. */
  makers: readonly string[];
  timeoutMs?: number;
};

/** Nobody without an address. Throws for one that would carry phone numbers in the clear. */
export const readTeam = (env: NodeJS.ProcessEnv): CareCallTeam | undefined => {
  if (!env.CARE_CALL_URL) return undefined;
  return {
    url: readServiceUrl('CARE_CALL_URL', env.CARE_CALL_URL),
    token: env.CARE_CALL_TOKEN || undefined,
    makers: (env.CARE_CALL_MAKERS ?? '')
      .split(',')
      .map((name) => name.trim())
      .filter(Boolean),
  };
};
