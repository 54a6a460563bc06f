import { useEffect } from 'react';
import { useSauvegardeEnFond } from '../../account/backup/backup-hooks';
import { completerLesEditionsAttendues } from '../../adding/batch/late-records';
import { ATTENTE_AVANT_LES_RESUMES, chercherLesResumesAttendus } from '../../adding/batch/late-summaries';
import { useDemarrageDeLAccueil } from '../../home/start-up';
import { ATTENTE_AVANT_LES_TEINTES, teinterLesCouvertures } from '../../library/covers/tint-covers';
import { ATTENTE_AVANT_LES_PASSES, lesPassesDeWikidata } from '../../online/encyclopedia/background-passes';
import { brancherLaVersion } from '../../online/relay/gate';
import { lireLaSession } from '../../online/relay/session';
import { suivreLEtat } from '../../phone/device/app-state';
import { effacerLesCookies } from '../../phone/online/cookies';
import { useLeWidgetSuitLApp } from '../../settings/widget/follow-the-app';
import { oublierLesEcrituresPassees } from '../../store/database/erased-text';
import { allerA, rafraichir } from '../rules/router-state';
import { quelqueChoseEstEnCours } from '../rules/screen-choice';
import { useRetourUnAutreJour } from './another-day';
import type { Routeur } from './router';

interface Passe {
  /** Milliseconds that the reader has for themselves first. */
  attente: number;
  /** Answers how many records it changed. */
  faire: () => Promise<number>;
}

const ATTENTE_AVANT_LES_COOKIES = 2000;

async function oublierLesSites(): Promise<number> {
  effacerLesCookies();
  return 0;
}

const PASSES: readonly Passe[] = [
  { attente: ATTENTE_AVANT_LES_COOKIES, faire: oublierLesSites },
  { attente: ATTENTE_AVANT_LES_TEINTES, faire: () => teinterLesCouvertures() },
  { attente: ATTENTE_AVANT_LES_RESUMES, faire: chercherLesResumesAttendus },
  { attente: ATTENTE_AVANT_LES_RESUMES, faire: completerLesEditionsAttendues },
  { attente: ATTENTE_AVANT_LES_PASSES, faire: lesPassesDeWikidata },
];

/** Work that can wait. A router that has gone away starts none, and hears nothing more of what it started. */
export function lancerLesPasses(routeur: Routeur, passes: readonly Passe[] = PASSES): () => void {
  let parti = false;
  const minuteries = passes.map(({ attente, faire }) =>
    setTimeout(async () => {
      if ((await faire()) > 0 && !parti) routeur.changer(rafraichir);
    }, attente),
  );
  return () => {
    parti = true;
    minuteries.forEach(clearTimeout);
  };
}

/** The settings lie over the home page alone; going there would forget what the reader has begun. */
function montrerLaVersionComplete(routeur: Routeur): boolean {
  if (quelqueChoseEstEnCours(routeur.etat())) return false;
  routeur.changer((etat) => ({ ...allerA(etat, 'accueil'), reglagesOuverts: true, reglagesSurToi: true }));
  return true;
}

/** As the reader leaves, so that they never wait for it. */
function useOubliDesEcrituresPassees(): void {
  useEffect(
    () =>
      suivreLEtat((etat) => {
        if (etat === 'background') oublierLesEcrituresPassees();
      }),
    [],
  );
}

export function useDemarrage(routeur: Routeur): void {
  // Until then no screen knows whether the reader is signed in.
  useEffect(() => void lireLaSession(), []);
  useSauvegardeEnFond();
  useDemarrageDeLAccueil();
  useLeWidgetSuitLApp();
  useRetourUnAutreJour(routeur);
  useEffect(() => lancerLesPasses(routeur), [routeur]);
  useEffect(() => brancherLaVersion(() => montrerLaVersionComplete(routeur)), [routeur]);
  // The last to hear of it: the others may write as the reader leaves.
  useOubliDesEcrituresPassees();
}
