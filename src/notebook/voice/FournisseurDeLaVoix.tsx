import { createContext, type ReactNode, useCallback, useContext, useEffect, useState } from 'react';
import { MessageTemporaire } from '../../design/pieces/messages';
import { ESPACES } from '../../design/tokens/spacing';
import { BARRE_ONGLETS } from '../../design/tokens/tabs';
import type { EntreeDuCarnet } from '../../store/rules/records';
import { type EtatDeLaVoix, SON_INTROUVABLE, type VoixAJouer } from '../rules/voice';
import { laVoixEstPossible } from './audio';
import { AUCUNE_VOIX, type GestesDeLaVoix, nouveauLecteurDeVoix } from './player';

const SANS_LECTEUR: GestesDeLaVoix = {
  jouer: async () => false,
  pause() {},
  basculer() {},
  avancer() {},
  arreter() {},
  taire() {},
};

const Gestes = createContext(SANS_LECTEUR);
const Etat = createContext(AUCUNE_VOIX);
/** The sound that just refused to play, while the message says so: a window hides that message, and must tell by itself. */
export const SonRefuse = createContext('');

const AU_DESSUS_DES_ONGLETS = BARRE_ONGLETS.hauteurOnglet + 2 * BARRE_ONGLETS.marge + ESPACES.moyen;

/** Around the whole app, so that one voice plays at a time and goes on from page to page. */
export function FournisseurDeLaVoix({ children }: { children: ReactNode }) {
  const [etat, setEtat] = useState(AUCUNE_VOIX);
  const [introuvable, setIntrouvable] = useState('');
  const [gestes] = useState(() => nouveauLecteurDeVoix({ onEtat: setEtat, onIntrouvable: setIntrouvable }));
  const oublier = useCallback(() => setIntrouvable(''), []);
  useEffect(() => gestes.arreter, [gestes]);
  return (
    <Gestes value={gestes}>
      <Etat value={etat}>
        <SonRefuse value={introuvable}>{children}</SonRefuse>
      </Etat>
      <MessageTemporaire
        visible={introuvable !== ''}
        texte={SON_INTROUVABLE}
        bas={AU_DESSUS_DES_ONGLETS}
        onFini={oublier}
      />
    </Gestes>
  );
}

/** For a screen that only stops or starts a voice: it isn't drawn again while one plays. */
export function useGestesDeLaVoix(): GestesDeLaVoix {
  return useContext(Gestes);
}

/** Draws its caller again four times a second while a voice plays. */
export function useLaVoix(): EtatDeLaVoix & GestesDeLaVoix & { possible: boolean } {
  const gestes = useContext(Gestes);
  return { ...useContext(Etat), ...gestes, possible: gestes !== SANS_LECTEUR && laVoixEstPossible() };
}

export function voixDeLaTrace({
  son,
  dureeSon,
  livreTitre,
}: Partial<Pick<EntreeDuCarnet, 'son' | 'dureeSon' | 'livreTitre'>>): VoixAJouer {
  return { cle: son ?? '', son: son ?? '', dureeSon: dureeSon ?? 0, titre: livreTitre ?? '' };
}

/** From 0 to 1; null unless this voice is the loaded one. */
export function partEcoutee({ cle, ici, duree }: EtatDeLaVoix, voix: VoixAJouer): number | null {
  if (!voix.cle || voix.cle !== cle) return null;
  return duree > 0 ? Math.min(1, ici / duree) : 0;
}
