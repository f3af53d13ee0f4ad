/** The settings that the build and the server share. */
export type DeploymentSettings = {
  /** The https origin under which people reach the application. */
  publicUrl?: string;
  /** The applications whose sign-ins count; the first of each is this one. */
  clientIds: { google: readonly string[]; apple: readonly string[] };
};

/** Stands beside the built application's pages, so that the server can tell what it was built for. */
export const DEPLOYMENT_FILE = 'deployment.json';

/** Throws for an address that cannot be meant, and for one where nobody could sign in. */
export const readDeploymentSettings = (
  env: Readonly<Record<string, string | undefined>>,
): DeploymentSettings => {
  const settings = {
    publicUrl: env.PUBLIC_URL ? readOrigin(env.PUBLIC_URL) : undefined,
    clientIds: { google: readList(env.GOOGLE_CLIENT_IDS), apple: readList(env.APPLE_CLIENT_IDS) },
  };
  if (settings.publicUrl && !hasClientIds(settings) && env.LOCAL_ACCOUNTS !== '1') {
    throw new Error(
      'PUBLIC_URL needs GOOGLE_CLIENT_IDS or APPLE_CLIENT_IDS: without them nobody can sign in there',
    );
  }
  return settings;
};

export const hasClientIds = ({ clientIds }: DeploymentSettings): boolean =>
  clientIds.google.length + clientIds.apple.length > 0;

/** A setting with several values, separated by commas. */
export const readList = (text = ''): string[] =>
  text
    .split(',')
    .map((value) => value.trim())
    .filter(Boolean);

const readOrigin = (text: string): string => {
  const url = URL.canParse(text) ? new URL(text) : null;
  if (url?.protocol !== 'https:' || url.href !== `${url.origin}/`) {
    throw new Error('PUBLIC_URL must be an https address without a path, like https://example.org');
  }
  return url.origin;
};
