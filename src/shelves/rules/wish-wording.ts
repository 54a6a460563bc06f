import { ligneDuLieu } from '../../places/rules/places';
import { dateLisible, jourDuTelephone, lireLaDate, momentDeLHeure, NOMS_DES_MOIS } from '../../store/rules/dates';
import { auteursDeLaLigne } from '../../store/rules/names';
import type { EditionEnBase, EnvieEnBase, EtatDeLecture } from '../../store/rules/records';
import { LIBELLES_DES_STATUTS } from '../../store/rules/statuses';
import {
  deOuD,
  enPhrases,
  finirLaPhrase,
  joindre,
  net,
  nomsDe,
  premiereEnMajuscule,
  quantite,
} from '../../store/rules/texts';

/** "le 3 mars", with its year unless it is this one. */
export function jourDeLEnvie(valeur: string | null | undefined, maintenant = new Date()): string {
  const jour = /^\d{4}-\d{2}-\d{2}$/.test(net(valeur)) ? net(valeur) : jourDuTelephone(valeur);
  const lisible = dateLisible(jour);
  if (lisible === jour) return '';
  const cetteAnnee = ` ${maintenant.getFullYear()}`;
  return `le ${lisible.endsWith(cetteAnnee) ? lisible.slice(0, -cetteAnnee.length) : lisible}`;
}

/** The line of a wish that the reader said nothing about. */
export function editionDeLaLigneDEnvie(
  { editeur, gardeeLe }: Partial<Pick<EnvieEnBase, 'editeur' | 'gardeeLe'>>,
  maintenant = new Date(),
): string {
  return joindre([editeur, jourDeLEnvie(gardeeLe, maintenant)]);
}

type EnvieParlee = Pick<EnvieEnBase, 'titre'> &
  Partial<Pick<EnvieEnBase, 'auteurs' | 'mot' | 'editeur' | 'gardeeLe' | 'lieu'>>;

export function parleDUneEnvie(
  { titre, auteurs, mot, editeur, gardeeLe, lieu }: EnvieParlee,
  {
    rang,
    total,
    maintenant = new Date(),
    dansTesEnvies = false,
  }: {
    rang?: number;
    total?: number;
    maintenant?: Date;
    /** Among the books: the reader must hear that this one is a wish. */
    dansTesEnvies?: boolean;
  } = {},
): string {
  const jour = jourDeLEnvie(gardeeLe, maintenant);
  const edition = nomsDe([editeur, jour && `gardée ${jour}`]).join(', ');
  const ou = ligneDuLieu(lieu).replace(' · ', ', ');
  const phrases = [
    nomsDe([titre, auteursDeLaLigne({ auteurs })]).join(', '),
    dansTesEnvies && 'Dans tes envies',
    rang && total && `Rang ${rang} sur ${total}`,
    net(mot) ? `Mot : ${net(mot)}` : premiereEnMajuscule(edition),
    ou && `Où le trouver : ${ou}`,
  ];
  return finirLaPhrase(enPhrases(phrases));
}

// ---------------------------------------------------------------------------
// The page of a wish
// ---------------------------------------------------------------------------

/** "Gardée un soir de mai.", or "Gardée en mai." when only its day is known. */
export function phraseDeLaGarde(gardeeLe: string | null | undefined, maintenant = new Date()): string {
  const [, anneeDuJour, moisDuJour] = /^(\d{4})-(\d{2})-\d{2}$/.exec(net(gardeeLe)) ?? [];
  const instant = moisDuJour ? null : lireLaDate(gardeeLe);
  const mois = NOMS_DES_MOIS[moisDuJour ? Number(moisDuJour) - 1 : (instant?.getMonth() ?? -1)];
  if (!mois) return '';
  const annee = instant?.getFullYear() ?? Number(anneeDuJour);
  const leMois = annee === maintenant.getFullYear() ? mois : `${mois} ${annee}`;
  if (!instant) return `Gardée en ${leMois}.`;
  return `Gardée ${momentDeLHeure(instant.getHours())} ${deOuD(leMois)}.`;
}

/** "Les Ormes · 1998 · 312 p." */
export function ligneDeLEditionVisee({
  editeur,
  anneeEdition,
  pages,
}: Partial<Pick<EditionEnBase, 'editeur' | 'anneeEdition' | 'pages'>>): string {
  return joindre([editeur, anneeEdition, pages && pages > 0 && `${pages} p.`]);
}

/** The wish has become a book of the library. */
export function messageDeJeLAi(statut: EtatDeLecture | null | undefined): string {
  return `Rangé dans ${LIBELLES_DES_STATUTS[statut ?? ''] ?? LIBELLES_DES_STATUTS['À lire']}`;
}

export const MESSAGE_JE_L_AI_ECHEC = 'Le livre n’a pas pu passer dans Mes livres. Ton mot est toujours là.';

/** After a book found elsewhere in the app became a wish. */
export const MESSAGE_ENVIE_AJOUTEE = 'Ajouté à tes envies';

// ---------------------------------------------------------------------------
// Several wishes at once
// ---------------------------------------------------------------------------

export function actionDeLaSelection(mode: 'partager' | 'supprimer', combien: number): string {
  const action = mode === 'supprimer' ? 'Supprimer' : 'Partager';
  return combien > 0 ? `${action} ${quantite(combien, 'envie')}` : action;
}

export function messageDesEnviesSupprimees(combien: number): string {
  return combien > 1 ? `${combien} envies supprimées` : 'Envie supprimée';
}
