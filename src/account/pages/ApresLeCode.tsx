import { useState } from 'react';
import { laBaseEstVide } from '../../store/app/home';
import { RetourEnLigne } from '../backup/RetourEnLigne';
import { AttenteDuRelais } from '../pieces/after-the-code';
import { PremiereSauvegarde } from './PremiereSauvegarde';

interface Proprietes {
  libelleRevenir: string;
  /** `memeBibliotheque`: nothing came back; the reader may have given up on the account. */
  onFini: (memeBibliotheque: boolean) => void;
}

/** The library goes online; or, when the account already holds one, that one comes back. */
export function ApresLeCode({ libelleRevenir, onFini }: Proprietes) {
  const [etape, setEtape] = useState<'attente' | 'premiere' | 'retour'>(() =>
    laBaseEstVide() ? 'attente' : 'premiere',
  );
  if (etape === 'attente') {
    return <AttenteDuRelais onReponse={({ etat }) => (etat === 'connue' ? setEtape('retour') : onFini(true))} />;
  }
  if (etape === 'premiere') {
    return (
      <PremiereSauvegarde
        libelleRevenir={libelleRevenir}
        onRevenir={() => onFini(true)}
        onConnue={() => setEtape('retour')}
      />
    );
  }
  return <RetourEnLigne libelleRevenir={libelleRevenir} onEntrer={onFini} onAnnuler={() => onFini(true)} />;
}
