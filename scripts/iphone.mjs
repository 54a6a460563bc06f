import { bundleFor } from './bundle.mjs';

bundleFor('iphone', 'ios');
