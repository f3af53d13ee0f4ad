// The addresses that texts name, the same in every language. A deployment sets its own here.
export const WEB_DOMAIN = 'zelmo.example';
export const WEB_APP_HOST = 'app.zelmo.example';
export const REPDB_DOMAIN = 'repdb.example';
