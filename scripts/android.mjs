import { bundleFor } from './bundle.mjs';

bundleFor('android', 'android');
