import type { PileDesPhotos } from '../../adding/photos/usePileDesPhotos';
import type { ActionDuMessage } from '../../design/rules/message-action';
import { oublierLaRechercheDesEtageres } from '../../shelves/remembered-tab';
import { poserLaRechercheDesEnvies } from '../../shelves/wishes/remembered-list';
import { tenter } from '../../store/app/attempt';
import { ecrireReglage } from '../../store/database/setting-rows';
import { REGLAGE_QUI_VOYAGE } from '../../store/rules/settings-keys';
import { avecLeMessage, type EtatDuRouteur } from '../rules/router-state';

type Transition = (etat: EtatDuRouteur) => EtatDuRouteur;

export type PilesDuRouteur = Readonly<Record<'livres' | 'etagere', PileDesPhotos>>;

export interface Routeur {
  etat: () => EtatDuRouteur;
  /** Several changes in one gesture each see what the one before made. */
  changer: (transition: Transition) => void;
  abonner: (suivre: () => void) => () => void;
  piles: () => PilesDuRouteur;
  /** The reader touched the button of the message. */
  agir: () => void;
  /** Nobody will touch it any more: its time ran out, or the app starts afresh. */
  laisserPasserLeMessage: () => void;
}

const SANS_MESSAGE = { texte: '', actionDuMessage: null } as const;

/** The one record of what is on screen, and what each change of it means for the rest of the app. */
export function creerLeRouteur(depart: EtatDuRouteur, piles: () => PilesDuRouteur): Routeur {
  let etat = depart;
  let prise: ActionDuMessage | null = null;
  const abonnes = new Set<() => void>();

  function suivre(avant: EtatDuRouteur): void {
    if (etat.mesLivres.mode !== avant.mesLivres.mode)
      tenter(() => ecrireReglage(REGLAGE_QUI_VOYAGE.affichageDeMesLivres, etat.mesLivres.mode));
    if (etat.affichageDuCarnet !== avant.affichageDuCarnet) {
      tenter(() => ecrireReglage(REGLAGE_QUI_VOYAGE.affichageDuCarnet, etat.affichageDuCarnet));
    }
    if (avant.rechercheDesEnviesPosee && !etat.rechercheDesEnviesPosee) poserLaRechercheDesEnvies('');
    if (etat.jetonDOnglet !== avant.jetonDOnglet) {
      piles().livres.vider();
      piles().etagere.vider();
      if (etat.onglet !== 'etagere') oublierLaRechercheDesEtageres();
    }
    // Once its button is out of reach, what a removal kept aside for it can go.
    const { actionDuMessage } = avant;
    if (actionDuMessage !== etat.actionDuMessage && actionDuMessage !== prise) actionDuMessage?.aLaFin?.();
  }

  function changer(transition: Transition): void {
    const avant = etat;
    etat = transition(avant);
    if (etat === avant) return;
    suivre(avant);
    for (const abonne of abonnes) abonne();
  }

  return {
    etat: () => etat,
    changer,
    piles,
    abonner(abonne) {
      abonnes.add(abonne);
      return () => abonnes.delete(abonne);
    },
    agir() {
      prise = etat.actionDuMessage;
      changer((actuel) => ({ ...actuel, ...SANS_MESSAGE }));
      prise?.faire();
    },
    laisserPasserLeMessage() {
      changer((actuel) => ({ ...actuel, ...SANS_MESSAGE }));
    },
  };
}

export function montrerUnMessage(routeur: Routeur, texte: string, action?: ActionDuMessage | null): void {
  routeur.changer((etat) => avecLeMessage(etat, texte, action));
}

/** Sets some fields as they are given. */
export function poser(routeur: Routeur, champs: Partial<EtatDuRouteur>): void {
  routeur.changer((etat) => ({ ...etat, ...champs }));
}
