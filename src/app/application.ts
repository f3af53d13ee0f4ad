/** All that is loaded while the files are being opened; the screens that say why not, are not here. */
export { App } from './App';
export { createDefaultServices } from './composition/default-services';
export { loadFirstScreen } from './navigation';
