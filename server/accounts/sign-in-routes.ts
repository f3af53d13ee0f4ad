import parsePhoneNumber, { type CountryCode } from 'libphonenumber-js/mobile';
import { z } from 'zod';
import type { Subject } from '../context';
import { switchTargetsOn } from '../foods/targets';
import { text } from '../http/fields';
import { notFound, Problem } from '../http/problem';
import { allowsLocalAccounts } from '../local-accounts/loopback';
import { noCodes, writeCodesTo } from './code-messages';
import { createCodes } from './codes';
import { maskEmail, maskPhone } from './hints';
import { createIdentityTokens } from './identity-tokens';
import type { Device } from './sessions';
import { earlierIdsOf, findOrCreateUser, type Identity } from './users';

const PLAUSIBLE_EMAIL = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/;

const device = z.object({ device_id: text(64), platform: text(32), app_version: text(32) });
const Google = z.object({ id_token: text(8192), device });
const Apple = Google.extend({ nonce: text(256) });
// The pattern is tried only on a text of the allowed length.
const email = text(254).pipe(z.string().toLowerCase().regex(PLAUSIBLE_EMAIL));
const EmailStart = z.object({ email, locale: text(16) });
const PhoneStart = z.object({ phone: text(40), region: text(2), locale: text(16) });
const Verify = z.object({ device, challenge_id: text(64), code: text(16) });
/** Without a token the session is over, like with an unknown one. */
const Refresh = z.object({ refresh_token: z.string().catch('') });

export const signInRoutes: Subject = async (app, context) => {
  const { settings, db, keys, sessions } = context;
  const { dataDir, local, clientIds, country } = settings;
  const sendCode = settings.sendCode ?? (local ? writeCodesTo(dataDir) : noCodes);
  const codes = createCodes({ ...context, secret: keys.secret, sendCode });
  const identityTokens = createIdentityTokens({
    ...context,
    clientIds: { google: [], apple: [], ...clientIds },
    localKey: keys.localIdentity.publicKey,
  });
  const signIn = (identity: Identity, from: Device) =>
    db.transaction(() => {
      const session = sessions.begin(findOrCreateUser(context, identity), identity.provider, from);
      if (settings.nutritionTargets) switchTargetsOn(context, session.user.id);
      const { id } = session.user;
      return { ...session, earlier_user_ids: earlierIdsOf(identity, id) };
    });
  const config = { access: 'signIn' } as const;

  for (const [provider, body] of [
    ['google', Google],
    ['apple', Apple],
  ] as const) {
    app.post(`/v1/auth/${provider}`, { config, schema: { body } }, async (request) => {
      const { id_token, device: from } = request.body;
      const terms = {
        nonce: 'nonce' in request.body ? request.body.nonce : null,
        mayBeLocal: allowsLocalAccounts(local, request),
      };
      return signIn(await identityTokens.verify(provider, id_token, terms), from);
    });
  }

  app.post('/v1/auth/email/start', { config, schema: { body: EmailStart } }, ({ body }) =>
    codes.start('email', body.email, body.locale),
  );

  app.post('/v1/auth/phone/start', { config, schema: { body: PhoneStart } }, ({ body }) =>
    codes.start('phone', internationalNumber(body), body.locale),
  );

  for (const channel of ['email', 'phone'] as const) {
    app.post(`/v1/auth/${channel}/verify`, { config, schema: { body: Verify } }, ({ body }) => {
      const subject = codes.verify(channel, body.challenge_id, body.code);
      const emailHint = channel === 'email' ? maskEmail(subject) : null;
      const phoneHint = channel === 'phone' ? maskPhone(subject) : null;
      return signIn(
        { issuer: channel, subject, provider: channel, emailHint, phoneHint },
        body.device,
      );
    });
  }

  app.get('/v1/auth/country', { config: { access: 'open' } }, () => {
    if (!country) throw notFound();
    return { country };
  });

  app.post(
    '/v1/auth/refresh',
    { config: { access: 'open' }, schema: { body: Refresh } },
    ({ body }) => sessions.refresh(body.refresh_token),
  );
};

/** One form for every way of writing a number, so that each is the same person. */
const internationalNumber = ({ phone, region }: z.infer<typeof PhoneStart>): string => {
  const parsed = parsePhoneNumber(phone.replace(/^00/, '+'), region.toUpperCase() as CountryCode);
  if (!parsed?.isValid()) throw new Problem(422, 'auth.phone_invalid');
  return parsed.number;
};
