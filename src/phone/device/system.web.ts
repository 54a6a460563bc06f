import { reponseDuBanc } from '../bench';
import type { Systeme } from './system';

export const SYSTEME: Systeme = {
  nom: 'web',
  version: 0,
  // Read when it is asked for: the browser takes a while to prepare its dates.
  get langue() {
    return Intl.DateTimeFormat().resolvedOptions().locale;
  },
  ...reponseDuBanc('system'),
};
