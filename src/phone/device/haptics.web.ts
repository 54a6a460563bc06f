import { garderPourLeBanc } from '../bench';
import type { Genre } from './haptics';

export function vibrer(genre: Genre): void {
  garderPourLeBanc('haptics', genre);
}
