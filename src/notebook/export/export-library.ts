import type { ResultatDeLExport } from '../rules/export-choices';
import { nomDeLExportDeLaBibliotheque } from '../rules/library-export';
import { ecrireDansLeCache, remettreAuLecteur } from './handing-over';

export const EXPORTER_LA_BIBLIOTHEQUE = 'Exporter la bibliothèque';

export function exporterLaBibliotheque(contenu: string, format: string): Promise<ResultatDeLExport> {
  return remettreAuLecteur(EXPORTER_LA_BIBLIOTHEQUE, () =>
    ecrireDansLeCache(nomDeLExportDeLaBibliotheque(), format === 'tableur' ? 'tableur' : 'texte', contenu),
  );
}
