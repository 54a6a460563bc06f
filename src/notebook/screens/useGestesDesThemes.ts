import { useCallback, useState } from 'react';
import { ecrire } from '../../design/pages/writing';
import {
  rendreUnThemeDuCarnet,
  renommerUnThemeDuCarnet,
  retirerUnThemeDuCarnet,
  reunirDesThemesDuCarnet,
} from '../../store/notebook/themes';
import type { SouvenirDeTheme } from '../../store/notebook/traces';
import type { GestesDesThemes } from './theme-pages';

interface Suites {
  /** Those of the filter: they follow a theme that changes its name, and leave with it. */
  choisis: readonly string[];
  onChoisis: (themes: string[]) => void;
  onEcrit: () => void;
  onRetire: () => void;
}

export function useGestesDesThemes({ choisis, onChoisis, onEcrit, onRetire }: Suites) {
  const [souvenir, setSouvenir] = useState<SouvenirDeTheme | null>(null);
  // Another function for another removal: its message starts its time again.
  const oublier = useCallback(() => setSouvenir(null), [souvenir]);

  const remplacer = (ancien: string, ...nouveau: string[]) => {
    if (choisis.includes(ancien)) onChoisis([...new Set(choisis.flatMap((nom) => (nom === ancien ? nouveau : nom)))]);
    onEcrit();
  };
  const gestes: GestesDesThemes = {
    onRenommer(theme, nom) {
      const reponse = ecrire(() => renommerUnThemeDuCarnet(theme.id, nom), ['vide', 'pris', 'introuvable']);
      if (reponse.ok) remplacer(theme.nom, reponse.nom);
      return reponse;
    },
    onReunir(theme, autre) {
      const { ok } = ecrire(() => reunirDesThemesDuCarnet(theme.id, autre.id), ['memes-themes', 'introuvable']);
      if (ok) remplacer(theme.nom, autre.nom);
      return ok;
    },
    onRetirer(theme) {
      const retrait = ecrire(() => retirerUnThemeDuCarnet(theme.id), ['introuvable']);
      if (!retrait.ok) return;
      setSouvenir(retrait.souvenir);
      remplacer(theme.nom);
      onRetire();
    },
  };
  const message = {
    visible: souvenir !== null,
    onFini: oublier,
    onAction() {
      if (!ecrire(() => rendreUnThemeDuCarnet(souvenir)).ok) return;
      oublier();
      onEcrit();
    },
  };
  return { gestes, message };
}
