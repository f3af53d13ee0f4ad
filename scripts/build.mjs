// Sets up whatever is missing and builds the application and the server. Starts nothing.
import { buildApplication, buildServer, installPackages } from './lib/prepare.mjs';

console.error('Checking the packages …');
await installPackages();
console.error('Building the application …');
await Promise.all([buildApplication(), buildServer()]);
