import { type ReactNode, useEffect, useState } from 'react';
import { quandLeLecteurEstLibre } from '../../design/controls/reader-busy';
import { FeuilleConfirmation, laFeuilleEstPartie } from '../../design/controls/sheets';
import { laConnexionEstPossible, laSessionEstLa } from '../../online/relay/session';
import { tenter } from '../../store/app/attempt';
import { laFeuilleDuDixiemeLivreEstVue, marquerLaFeuilleDuDixiemeLivreVue } from '../../store/app/settings';
import { compterMesLivres } from '../../store/app/statistics';
import { Connexion } from '../login/Connexion';
import { ApresLeCode } from '../pages/ApresLeCode';
import {
  L_INSCRIPTION_EST_OUVERTE,
  leDixiemeLivreSeDit,
  MOTS_DU_DIXIEME_LIVRE as MOTS,
  MOTS_DE_LA_PORTE,
} from '../rules/doors';
import { MOTS_DE_LA_CONNEXION } from '../rules/login-words';
import { Calque } from './Calque';

let invitation: (() => void) | null = null;

/** Answers what takes it away. */
export function brancherLeDixiemeLivre(ouvrir: () => void): () => void {
  invitation = ouvrir;
  return () => {
    if (invitation === ouvrir) invitation = null;
  };
}

/** Whatever the library holds. */
export function montrerLeDixiemeLivre(): void {
  invitation?.();
}

/** The moment has come, and the reader is doing something else. */
let attendSonTour = false;

/** Opens the invitation if its moment has come, which it does once on a phone, as soon as the reader is free. */
export function regarderLeDixiemeLivre(): void {
  if (!L_INSCRIPTION_EST_OUVERTE || attendSonTour) return;
  attendSonTour = leDixiemeLivreSeDit({
    connexionPossible: laConnexionEstPossible(),
    connectee: laSessionEstLa(),
    dejaVue: laFeuilleDuDixiemeLivreEstVue(),
    livres: compterMesLivres(),
  });
  if (!attendSonTour) return;
  // An eleventh book may come meanwhile, and so may an account.
  quandLeLecteurEstLibre(() => {
    attendSonTour = false;
    if (invitation && !laSessionEstLa() && tenter(marquerLaFeuilleDuDixiemeLivreVue).ok) invitation();
  });
}

interface Proprietes {
  onBibliothequeChangee: () => void;
  /** The app. */
  children: ReactNode;
}

/** Proposes an account to a reader who now has something to lose. */
export function FeuilleDuDixiemeLivre({ onBibliothequeChangee, children }: Proprietes) {
  const [etape, setEtape] = useState<'feuille' | 'connexion' | 'apres' | null>(null);
  useEffect(() => brancherLeDixiemeLivre(() => setEtape('feuille')), []);

  const partir = () => setEtape(null);
  const garder = async () => {
    partir();
    await laFeuilleEstPartie();
    setEtape('connexion');
  };
  const finir = () => {
    partir();
    onBibliothequeChangee();
  };

  const dessus = {
    feuille: null,
    connexion: (
      <Connexion retour={MOTS_DE_LA_CONNEXION.retour} onRetour={partir} onConnectee={() => setEtape('apres')} />
    ),
    apres: <ApresLeCode libelleRevenir={MOTS_DE_LA_PORTE.revenir} onFini={finir} />,
  };
  return (
    <>
      <Calque dessus={etape && dessus[etape]}>{children}</Calque>
      <FeuilleConfirmation
        visible={etape === 'feuille'}
        destructive={false}
        question={MOTS.titre}
        consequence={MOTS.phrase}
        libelleAction={MOTS.garder}
        libelleAnnuler={MOTS.pasMaintenant}
        onConfirmer={garder}
        onAnnuler={partir}
      />
    </>
  );
}
