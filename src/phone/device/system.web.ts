import { reponseDuBanc } from '../bench';
import type { Systeme } from './system';

export const SYSTEME: Systeme = {
  nom: 'web',
  version: 0,
  langue: Intl.DateTimeFormat().resolvedOptions().locale,
  ...reponseDuBanc('system'),
};
