import { deployment } from '@/platform/deployment';

// The addresses that texts name, the same in every language.
export const WEB_DOMAIN = deployment.webDomain;
export const WEB_APP_HOST = deployment.webAppHost;
