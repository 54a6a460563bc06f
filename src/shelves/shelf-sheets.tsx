import { FeuilleBasse } from '../design/controls/sheets';

export interface EtagereNommee {
  nom: string;
  description: string;
}

export interface ProprietesDeLaFeuille {
  visible: boolean;
  titre?: string;
  onAnnuler: () => void;
  onValider: (etagere: EtagereNommee) => void;
}

export function FeuilleDeLEtagere({ visible, titre = 'Nouvelle étagère', onAnnuler }: ProprietesDeLaFeuille) {
  return <FeuilleBasse visible={visible} titre={titre} onFermer={onAnnuler} />;
}
