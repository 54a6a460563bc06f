import { base } from '../database/base';
import { listeDepuisJson } from '../rules/json';
import type { LivreAExporter } from '../rules/records';
import { AUTEURS_EN_JSON, ORDRE_DE_L_EDITION_PRINCIPALE, PRECISION_DE_LA_FIN } from './queries';

type ListeAExporter = 'auteurs' | 'traducteurs' | 'etageres';

/** What each field is read from. */
const LIVRE_A_EXPORTER: Readonly<Record<keyof LivreAExporter, string>> = {
  id: 'livres.id',
  titre: 'livres.titre',
  anneePublication: 'livres.anneePublication',
  langueOriginale: 'livres.langueOriginale',
  genre: 'livres.genre',
  etatLecture: 'livres.etatLecture',
  dateFin: 'livres.dateFin',
  precisionFin: PRECISION_DE_LA_FIN,
  note: 'livres.note',
  impression: 'livres.impression',
  plusChezMoi: 'livres.plusChezMoi',
  triTitre: 'livres.triTitre',
  triAuteur: 'livres.triAuteur',
  auteurs: AUTEURS_EN_JSON,
  isbn: 'principale.isbn',
  collection: 'principale.collection',
  anneeEdition: 'principale.anneeEdition',
  pages: 'principale.pages',
  possession: 'principale.possession',
  tiers: 'principale.tiers',
  emplacement: 'principale.emplacement',
  editeur: 'editeurs.nom AS editeur',
  traducteurs: `(SELECT json_group_array(auteurs.nomAffichage ORDER BY edition_personne.ordre) FROM edition_personne
    JOIN auteurs ON auteurs.id = edition_personne.auteurId
    WHERE edition_personne.editionId = principale.id AND edition_personne.role = 'Traducteur') AS traducteurs`,
  etageres: `(SELECT json_group_array(etageres.nom ORDER BY etageres.rang) FROM etagere_livre
    JOIN etageres ON etageres.id = etagere_livre.etagereId WHERE etagere_livre.livreId = livres.id) AS etageres`,
};

/** Every book, wishes and departed ones included. */
export function chargerLaBibliothequeAExporter(): LivreAExporter[] {
  return base
    .toutes<Omit<LivreAExporter, ListeAExporter> & Record<ListeAExporter, string>>(
      `SELECT ${Object.values(LIVRE_A_EXPORTER).join(', ')}
       FROM livres LEFT JOIN editions AS principale ON principale.id =
         (SELECT editions.id FROM editions WHERE editions.livreId = livres.id ${ORDRE_DE_L_EDITION_PRINCIPALE})
       LEFT JOIN editeurs ON editeurs.id = principale.editeurId`,
    )
    .map((livre) =>
      Object.assign(livre, {
        auteurs: listeDepuisJson(livre.auteurs),
        traducteurs: listeDepuisJson(livre.traducteurs),
        etageres: listeDepuisJson(livre.etageres),
      }),
    );
}
