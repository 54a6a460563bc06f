import { suivreLEtat } from '../../phone/device/app-state';
import { lireLEtatDuReseau } from '../relay/network';

/** How often a phone that has lost its network is asked whether it has one again. */
const ENTRE_DEUX_REGARDS = 3000; // ms

export interface Portee {
  /** As far as is known. */
  ouverte: () => boolean;
  /** The same, once the phone has been asked about its network: for an answer that didn't come. */
  verifier: () => Promise<boolean>;
  fermer: () => void;
}

/**
 * Whether the catalogues can be reached at all: the phone has a network, and the app is in sight. Otherwise their
 * silence tells nothing of them.
 */
export function suivreLaPortee(onChange: (portee: { ouverte: boolean; sansReseau: boolean }) => void): Portee {
  let enVue = true;
  let sansReseau = false;
  let regard: ReturnType<typeof setTimeout> | undefined;
  let fermee = false;

  const ouverte = () => enVue && !sansReseau;
  const dire = () => onChange({ ouverte: ouverte(), sansReseau });

  async function regarder(): Promise<void> {
    const perdu = (await lireLEtatDuReseau()) === 'sans-reseau';
    if (fermee) return;
    clearTimeout(regard);
    if (perdu) regard = setTimeout(regarder, ENTRE_DEUX_REGARDS);
    if (perdu === sansReseau) return;
    sansReseau = perdu;
    dire();
  }

  const nePlusSuivre = suivreLEtat((etat) => {
    if (etat === 'inactive' || enVue === (etat === 'active')) return;
    enVue = etat === 'active';
    dire();
  });

  return {
    ouverte,
    async verifier() {
      if (ouverte()) await regarder();
      return ouverte();
    },
    fermer() {
      fermee = true;
      clearTimeout(regard);
      nePlusSuivre();
    },
  };
}
