// What starts the application takes the services from their own files: it runs without screens, and
// must not load them.
export * from './api';
export * from './contact';
export { ErrorMessage, errorKeyOf } from './parts/ErrorMessage';
export { SignInPanel } from './parts/SignInPanel';
export * from './providers';
export * from './service';
