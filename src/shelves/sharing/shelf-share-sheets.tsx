import { FeuilleDePartage, useLeNomDesCartes } from '../../sharing/FeuilleDePartage';
import type { EtagereEnBase } from '../../store/rules/records';
import { reglagesDuPartageDEtagere } from '../rules/shelf-wording';
import { CarteDeLEtagere, CarteDesEtageres } from './shelf-cards';
import { laCarteDeLEtagere, laCarteDesEtageres } from './shelf-plans';

const MOTS = {
  toutes: 'Partager mes étagères',
  descriptions: 'Avec les descriptions',
  une: 'Partager l’étagère',
  description: 'Inclure ma description',
  recommande: 'Je la recommande',
} as const;

interface ProprietesDeToutes {
  etageres: readonly EtagereEnBase[];
  visible: boolean;
  avecLesDescriptions: boolean;
  onDescriptions: (avec: boolean) => void;
  onFermer: () => void;
}

export function FeuilleDePartageDesEtageres({
  etageres,
  avecLesDescriptions,
  onDescriptions,
  ...feuille
}: ProprietesDeToutes) {
  const signature = useLeNomDesCartes();
  return (
    <FeuilleDePartage
      {...feuille}
      entree={etageres.length > 0}
      titre={MOTS.toutes}
      dessiner={(format, echelle) => (
        <CarteDesEtageres
          carte={laCarteDesEtageres(etageres, { ...signature, format, avecLesDescriptions })}
          format={format}
          echelle={echelle}
        />
      )}
      reglages={[
        { cle: 'descriptions', libelle: MOTS.descriptions, valeur: avecLesDescriptions, onChange: onDescriptions },
      ]}
    />
  );
}

interface ProprietesDUne {
  etagere: EtagereEnBase;
  visible: boolean;
  onFermer: () => void;
  onReglage: (champ: 'inclureDescription' | 'recommande', valeur: boolean) => void;
  /** The card is among the phone's photos. */
  onEnregistree: () => void;
}

export function FeuilleDePartageDeLEtagere({ etagere, onReglage, onEnregistree, ...feuille }: ProprietesDUne) {
  const signature = useLeNomDesCartes();
  const { description, recommande } = reglagesDuPartageDEtagere(etagere);
  const choix = { ...signature, inclureDescription: description.valeur, recommande: recommande.valeur };
  return (
    <FeuilleDePartage
      {...feuille}
      entree={etagere}
      titre={MOTS.une}
      dessiner={(format, echelle) => (
        <CarteDeLEtagere carte={laCarteDeLEtagere(etagere, { ...choix, format })} format={format} echelle={echelle} />
      )}
      reglages={[
        {
          ...description,
          cle: 'description',
          libelle: MOTS.description,
          onChange: (valeur) => onReglage('inclureDescription', valeur),
        },
        {
          ...recommande,
          cle: 'recommande',
          libelle: MOTS.recommande,
          onChange: (valeur) => onReglage('recommande', valeur),
        },
      ]}
      onEnregistre={onEnregistree}
    />
  );
}
