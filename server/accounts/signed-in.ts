import { Problem } from '../http/problem';
import type { ApiReply, ApiRequest, Route } from '../http/route';
import type { Caller, Sessions } from './sessions';

export type SignedInHandler = (request: ApiRequest, caller: Caller) => ApiReply | Promise<ApiReply>;

/** Makes a handler that only a signed-in person reaches. */
export type SignedIn = (handler: SignedInHandler) => Route['handle'];

export const createSignedIn =
  (sessions: Sessions): SignedIn =>
  (handler) =>
  (request) => {
    const caller = sessions.authenticate(request.headers.authorization);
    if (!caller || caller.deleted) throw signInFirst();
    return handler(request, caller);
  };

export const signInFirst = (): Problem =>
  new Problem(401, 'auth.failed', {}, { 'WWW-Authenticate': 'Bearer' });
