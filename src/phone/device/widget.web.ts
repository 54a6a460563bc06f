import { banc, declareAbsent, garderPourLeBanc } from '../bench';
import type { Affiche } from './widget-poster';

/** A browser has no home screen, unless a test looks at what would be shown there. */
export function estLa(): boolean {
  return banc() !== undefined && !declareAbsent('widget');
}

export function donner(affiche: Affiche): void {
  garderPourLeBanc('widget', affiche);
}

export function repondreAuTelephone(): void {}
