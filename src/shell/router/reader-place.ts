import { debutLaisse } from '../../account/first-launch/start-left';
import { codesAVoir, importeesAVoir } from '../../adding/batch/batch-left';
import { livreTrouveLaisse } from '../../adding/form/begun-wish';
import { saisieLaissee } from '../../design/controls/typed-in-sheet';
import { type CleDOnglet, LIBELLES_DES_ONGLETS } from '../../design/rules/page-labels';
import { NOM_DE_LA_NOUVELLE } from '../../shelves/shelf-sheets';
import { lieuLaisse, useCommence, useLieuDuLecteur } from '../../store/app/begun';
import { chargerLivre } from '../../store/books/books';
import { chargerAuteur } from '../../store/people/persons';
import { chargerMaison } from '../../store/people/publishers';
import { objetDuJson, objetsDuJson, texteDuJson } from '../../store/rules/json';
import { chargerEtagere } from '../../store/shelves/shelves';
import { type FicheEmpilee, unTexteEstEnCours } from '../rules/card-stack';
import { type CompletionDemandee, type EtatDuRouteur, listeAVoir } from '../rules/router-state';
import type { PilesDuRouteur, Routeur } from './router';

// When the phone ends the app under something begun, the next launch opens where the reader was: on the tab, the cards
// or the page of adding where they had begun it. All else starts afresh.

const DRAPEAUX = [
  'ecranDeSeance',
  'enviesOuvertes',
  'ajoutDepuisLeCarnet',
  'ajoutDepuisLesEnvies',
  'ajoutDepuisLeChoix',
  'ajoutDepuisLeVide',
] as const satisfies readonly (keyof EtatDuRouteur)[];

/** The cards on which something can be begun, while their record is there. */
const FICHES = new Map<string, (fiche: Record<string, unknown>) => unknown>([
  ['livre', ({ id }) => chargerLivre(texteDuJson(id))],
  ['auteur', ({ id }) => chargerAuteur(texteDuJson(id))],
  ['maison', ({ id }) => chargerMaison(texteDuJson(id))],
  ['collection', ({ maisonId }) => chargerMaison(texteDuJson(maisonId))],
]);

/** Plain values only. The set of unfolded editions wouldn't come back as a set, and would break its page. */
function memoireSimple(memoire: unknown): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(objetDuJson(memoire) ?? {}).filter(([, valeur]) => typeof valeur !== 'object'),
  );
}

function fichesReprises(pile: unknown): FicheEmpilee[] {
  return objetsDuJson(pile)
    .filter((fiche) => FICHES.get(texteDuJson(fiche.type))?.(fiche))
    .map((fiche) => {
      // The end-of-book sheet opened with its page, once: it would now lie over what was begun since.
      const { finDeLecture: _, ...reprise } = fiche;
      return { ...reprise, memoire: memoireSimple(fiche.memoire) } as unknown as FicheEmpilee;
    });
}

function completionReprise(demandee: unknown): CompletionDemandee | null {
  const { propose, provenance } = objetDuJson(demandee) ?? {};
  const connue = (['creation', 'scan', 'saisie'] as const).find((une) => une === provenance);
  return connue ? { propose: objetDuJson(propose) ?? {}, provenance: connue } : null;
}

/** The line of the photos that the form completes. */
function ligneReprise(cherchee: unknown): EtatDuRouteur['ligneCherchee'] {
  const ligne = objetDuJson(cherchee);
  return ligne && { cle: texteDuJson(ligne.cle) || null };
}

function etagereReprise(id: unknown): { etagereId: string } | null {
  const etagere = chargerEtagere(texteDuJson(id));
  return etagere && { etagereId: etagere.id };
}

/** Photos come back as the review of what was read on them. */
function bilansRepris({ livres, etagere }: PilesDuRouteur, photoDeLEtagere: unknown): Partial<EtatDuRouteur> {
  const aVoir = ({ lignes, photosARelire, photosGardees }: PilesDuRouteur['livres']) =>
    lignes.length + photosARelire + photosGardees > 0;
  const photographiee = aVoir(etagere) ? etagereReprise(photoDeLEtagere) : null;
  return {
    bilanDesPhotosOuvert: aVoir(livres),
    photoDeLEtagere: photographiee,
    retourAuBilanDeLEtagere: photographiee !== null,
  };
}

/** What the router starts from instead of its usual page; nothing when nothing was begun. */
export function ouEtaitLeLecteur(piles: PilesDuRouteur): Partial<EtatDuRouteur> {
  const lieu = lieuLaisse();
  const onglet = texteDuJson(lieu.onglet);
  if (!Object.hasOwn(LIBELLES_DES_ONGLETS, onglet)) return {};
  const completionDemandee = completionReprise(lieu.completionDemandee) ?? completionReprise(livreTrouveLaisse());
  const importees = importeesAVoir();
  return {
    lues: codesAVoir(),
    listeImportee: importees && listeAVoir(importees),
    ...(debutLaisse() && { premierLancementAMontrer: true }),
    ...Object.fromEntries(DRAPEAUX.map((drapeau) => [drapeau, lieu[drapeau] === true])),
    onglet: onglet as CleDOnglet,
    pileDesFiches: fichesReprises(lieu.pileDesFiches),
    completionDemandee,
    ligneCherchee: completionDemandee && ligneReprise(lieu.ligneCherchee),
    etagereId: etagereReprise(lieu.etagereId)?.etagereId ?? null,
    choixPourLEtagere: etagereReprise(lieu.choixPourLEtagere),
    nouvelleEtagereOuverte: saisieLaissee(NOM_DE_LA_NOUVELLE) !== null,
    ...bilansRepris(piles, lieu.photoDeLEtagere),
  };
}

export function useRetourAuMemeLieu(routeur: Routeur): void {
  // These texts are in the memories of the cards.
  useCommence('textes des fiches', () => (unTexteEstEnCours(routeur.etat().pileDesFiches) ? {} : null));
  useLieuDuLecteur(() => {
    const etat = routeur.etat();
    return {
      ...Object.fromEntries(DRAPEAUX.map((drapeau) => [drapeau, etat[drapeau]])),
      onglet: etat.onglet,
      pileDesFiches: etat.pileDesFiches.map((fiche) => ({ ...fiche, memoire: memoireSimple(fiche.memoire) })),
      completionDemandee: etat.completionDemandee,
      ligneCherchee: etat.ligneCherchee,
      etagereId: etat.etagereId,
      choixPourLEtagere: etat.choixPourLEtagere?.etagereId,
      photoDeLEtagere: etat.photoDeLEtagere?.etagereId,
    };
  });
}
