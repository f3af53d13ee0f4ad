import parsePhoneNumber, { type CountryCode } from 'libphonenumber-js/mobile';
import { type JsonObject, readObject, readText } from '../http/fields';
import { invalidRequest, Problem } from '../http/problem';
import type { Route } from '../http/route';
import type { Channel, Codes } from './codes';
import { maskEmail, maskPhone } from './hints';
import type { IdentityTokens, Provider } from './identity-tokens';
import type { Device, ServerSession, Sessions } from './sessions';
import type { Identity } from './users';

type Options = {
  sessions: Sessions;
  codes: Codes;
  identityTokens: IdentityTokens;
  findOrCreateUser: (identity: Identity) => string;
  /** Where this server's visitors are, when its owner has said so. */
  country: string | null;
};

const MAX_TOKEN_LENGTH = 8192;
const PLAUSIBLE_EMAIL = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/;

export const signInRoutes = (options: Options): Route[] => {
  const { sessions, codes, identityTokens, findOrCreateUser, country } = options;

  const signIn = (identity: Identity, body: JsonObject): { body: ServerSession } => {
    const device = readDevice(body);
    return { body: sessions.begin(findOrCreateUser(identity), identity.provider, device) };
  };

  const providerRoute = (provider: Provider): Route => ({
    method: 'POST',
    path: `/v1/auth/${provider}`,
    limit: 'signIn',
    handle: async (request) => {
      const body = readObject(request.body, 'body');
      const token = readText(body, 'id_token', MAX_TOKEN_LENGTH);
      const nonce = provider === 'apple' ? readText(body, 'nonce', 256) : null;
      return signIn(await identityTokens.verify(provider, token, nonce), body);
    },
  });

  const codeRoutes = (channel: Channel): Route[] => [
    {
      method: 'POST',
      path: `/v1/auth/${channel}/start`,
      limit: 'signIn',
      handle: async (request) => {
        const body = readObject(request.body, 'body');
        const destination = channel === 'email' ? readEmail(body) : readPhone(body);
        return { body: await codes.start(channel, destination, readText(body, 'locale', 16)) };
      },
    },
    {
      method: 'POST',
      path: `/v1/auth/${channel}/verify`,
      limit: 'signIn',
      handle: (request) => {
        const body = readObject(request.body, 'body');
        // Checked before the code, which works only once.
        readDevice(body);
        const challengeId = readText(body, 'challenge_id', 64);
        const subject = codes.verify(channel, challengeId, readText(body, 'code', 16));
        return signIn(
          {
            issuer: channel,
            subject,
            provider: channel,
            emailHint: channel === 'email' ? maskEmail(subject) : null,
            phoneHint: channel === 'phone' ? maskPhone(subject) : null,
          },
          body,
        );
      },
    },
  ];

  return [
    providerRoute('google'),
    providerRoute('apple'),
    ...codeRoutes('email'),
    ...codeRoutes('phone'),
    {
      method: 'GET',
      path: '/v1/auth/country',
      limit: 'open',
      handle: () => {
        if (!country) throw new Problem(404, 'errors.validation');
        return { body: { country } };
      },
    },
    {
      method: 'POST',
      path: '/v1/auth/refresh',
      limit: 'open',
      handle: (request) => {
        const { refresh_token: token } = readObject(request.body, 'body');
        if (typeof token !== 'string') throw new Problem(401, 'auth.session_revoked');
        return { body: sessions.refresh(token) };
      },
    },
  ];
};

const readDevice = (body: JsonObject): Device => {
  const device = readObject(body.device, 'device');
  return {
    device_id: readText(device, 'device_id', 64),
    platform: readText(device, 'platform', 32),
    app_version: readText(device, 'app_version', 32),
  };
};

const readEmail = (body: JsonObject): string => {
  const email = readText(body, 'email', 254).toLowerCase();
  if (!PLAUSIBLE_EMAIL.test(email)) throw invalidRequest('email');
  return email;
};

/** The number in its international form, so that every way of writing it is the same person. */
const readPhone = (body: JsonObject): string => {
  const written = readText(body, 'phone', 40).replace(/^00/, '+');
  const region = readText(body, 'region', 2).toUpperCase() as CountryCode;
  const phone = parsePhoneNumber(written, region);
  if (!phone?.isValid()) throw new Problem(422, 'auth.phone_invalid');
  return phone.number;
};
