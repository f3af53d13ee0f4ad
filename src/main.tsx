import { openApplication } from './app/boot/open';

openApplication();
