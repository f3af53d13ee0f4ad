// What starts the application takes the services from their own files: it runs without screens, and
// must not load them.
export * from './api';
export { ErrorMessage, errorKeyOf } from './components/ErrorMessage';
export { SignInPanel } from './components/SignInPanel';
export * from './contact';
export * from './providers';
export * from './service';
