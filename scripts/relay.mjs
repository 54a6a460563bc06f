// Installs what the relay lacks, builds it and runs it. Its settings are in relay/README.md.
import { installPackages, RELAY } from './packages.mjs';

installPackages(RELAY);
await import('../relay/build.mjs');
await import('../relay/dist/relay.mjs');
