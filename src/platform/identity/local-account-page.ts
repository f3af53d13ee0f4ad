const PAGE = '/v1/auth/local-account';
const CLOSED_CHECK_MS = 300;

type Answer = { type: 'local-account'; state: string; id_token: string };

/** The client ids of the local build begin so. */
const LOCAL_CLIENT = 'local-';

/**
 * Opens the server's page that hands out identity tokens for local accounts, and gives the token;
 * null when the person closes the page without one. A registered client id belongs to the provider's
 * own pages, to which this build has no way.
 */
export const openLocalAccountPage = (
  clientId: string,
  query: Record<string, string>,
): Promise<string | null> => {
  if (!clientId.startsWith(LOCAL_CLIENT)) return Promise.reject(new Error('unsupported'));
  const state = crypto.randomUUID();
  const { lang } = document.documentElement;
  const page = window.open(
    `${PAGE}?${new URLSearchParams({ ...query, state, lang })}`,
    'local-account',
    'popup,width=420,height=640',
  );
  if (!page) return Promise.reject(new Error('The sign-in page could not be opened'));
  return new Promise((resolve) => {
    let closedBefore = false;
    const finish = (token: string | null) => {
      clearInterval(timer);
      window.removeEventListener('message', onMessage);
      resolve(token);
    };
    const onMessage = ({ origin, data }: MessageEvent) => {
      if (origin === location.origin && isAnswer(data) && data.state === state) {
        finish(data.id_token);
      }
    };
    // The page sends its answer and closes at once: a closed page gets one more round to be heard.
    const timer = setInterval(() => {
      if (closedBefore) finish(null);
      closedBefore = page.closed;
    }, CLOSED_CHECK_MS);
    window.addEventListener('message', onMessage);
  });
};

const isAnswer = (data: unknown): data is Answer => {
  const { type, state, id_token } = (data ?? {}) as Partial<Answer>;
  return type === 'local-account' && typeof state === 'string' && typeof id_token === 'string';
};
