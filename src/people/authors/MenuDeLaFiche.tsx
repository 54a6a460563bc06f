import { FeuilleConfirmation } from '../../design/controls/sheets';
import { entreeModifier, MenuFiche } from '../../design/pages/record-menu';
import { ecrire } from '../../design/pages/writing';
import type { Resultat } from '../../store/rules/records';
import { MOTS_DES_FICHES } from '../rules/author-wording';

/** `liens` lists the books or the editions that keep the record from being removed. */
export type FeuilleDuMenu = 'menu' | 'liens' | 'supprimer' | 'partager';

export interface ProprietesDesFeuilles {
  feuille: FeuilleDuMenu | null;
  onFeuille: (feuille: FeuilleDuMenu | null) => void;
  onModifier: () => void;
  onSupprime: (photos: readonly string[]) => void;
}

interface Proprietes extends ProprietesDesFeuilles {
  mots: { supprimer: string; question: string; voir?: string };
  /** Why the record stays; empty when it may go. */
  raisonDeGarder: string;
  avecDesLiens: boolean;
  consequence: string;
  supprimer: () => Resultat<{ photos: readonly string[] }>;
}

/** The menu of a person or of a publisher, and the question before their record goes. */
export function MenuDeLaFiche(props: Proprietes) {
  const { mots, raisonDeGarder, avecDesLiens, consequence, supprimer } = props;
  const { feuille, onFeuille, onModifier, onSupprime } = props;
  const fermer = () => onFeuille(null);
  const confirmer = () => {
    const suppression = ecrire(supprimer, ['rattache', 'introuvable']);
    fermer();
    if (suppression.ok) onSupprime(suppression.photos);
  };
  return (
    <>
      <MenuFiche
        visible={feuille === 'menu'}
        onFermer={fermer}
        entrees={[
          entreeModifier(() => {
            fermer();
            onModifier();
          }),
          {
            cle: 'supprimer',
            picto: 'supprimer',
            libelle: mots.supprimer,
            destructif: true,
            raison: raisonDeGarder || undefined,
            voir: mots.voir,
            onRaison: avecDesLiens ? () => onFeuille('liens') : undefined,
            onPress: () => onFeuille('supprimer'),
          },
        ]}
      />
      <FeuilleConfirmation
        visible={feuille === 'supprimer'}
        question={mots.question}
        consequence={consequence}
        libelleAnnuler={MOTS_DES_FICHES.garder}
        onConfirmer={confirmer}
        onAnnuler={fermer}
      />
    </>
  );
}
