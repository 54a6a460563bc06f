import { useState } from 'react';
import { laBaseEstVide } from '../../store/app/home';
import type { DebutDeLaSauvegarde } from '../backup/engine';
import { PremiereSauvegarde } from '../pages/PremiereSauvegarde';
import { AttenteDuRelais, ElleNEstPasRevenue } from '../pieces/after-the-code';
import { MOTS_DES_TROIS_CHEMINS as MOTS, type PositionDuDebut } from '../rules/first-launch';

interface Proprietes extends Pick<PositionDuDebut, 'chemin'> {
  onSuite: (suite: 'continuer' | 'connue' | 'aucune') => void;
  /** The reader gives up on this address. */
  onRetour: () => void;
}

/** Finds out whether the address already has a library. */
export function ApresLeCodeDuDebut({ chemin, onSuite, onRetour }: Proprietes) {
  const [vide] = useState(laBaseEstVide);
  const [raison, setRaison] = useState('');

  const suivre = (debut: DebutDeLaSauvegarde) => {
    if (debut.etat === 'connue') onSuite('connue');
    // A new reader isn't held up by a relay that fails: their backup begins at a later launch.
    else if (chemin === 'creer') onSuite('continuer');
    else if (debut.etat) onSuite('aucune');
    else setRaison(debut.raison);
  };

  if (!vide) {
    return (
      <PremiereSauvegarde
        libelleRevenir={MOTS.continuer}
        onRevenir={() => onSuite('continuer')}
        onConnue={() => onSuite('connue')}
      />
    );
  }
  if (raison === '') return <AttenteDuRelais aConfirmer={chemin === 'retrouver'} onReponse={suivre} />;
  return (
    <ElleNEstPasRevenue
      raison={raison}
      libelleRevenir={MOTS.retour}
      onReessayer={() => setRaison('')}
      onRevenir={onRetour}
    />
  );
}
