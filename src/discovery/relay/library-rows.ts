import { souffler } from '../../phone/breathe';
import { lignesPourLeRelais } from '../../store/app/inspector';
import type { LigneDuRelais } from '../rules/payload';

const LIGNES_A_LA_FOIS = 500;

/** The whole library, read a part at a time: the page goes on answering meanwhile. */
export async function lireLesLignesSansFiger(): Promise<LigneDuRelais[]> {
  const lignes: LigneDuRelais[] = [];
  for (;;) {
    const suite = lignesPourLeRelais({ apres: lignes.at(-1)?.id, combien: LIGNES_A_LA_FOIS });
    lignes.push(...suite);
    if (suite.length < LIGNES_A_LA_FOIS) return lignes;
    await souffler();
  }
}
