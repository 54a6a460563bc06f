import { ChampATouche } from './fields';
import { leCalendrierEstLa, ouvrirLeCalendrier } from './pickers';

const LIBELLE = 'Depuis quand ?';

interface Props {
  champ: { texte: string; ouvreSur: string };
  onChoisir: (jour: string) => void;
}

/** The day a book was lent or borrowed. */
export function ChampDepuisQuand({ champ, onChoisir }: Props) {
  const ouvrir = () => {
    ouvrirLeCalendrier({ jour: champ.ouvreSur, onChoisi: onChoisir });
  };
  return (
    <ChampATouche
      libelle={LIBELLE}
      texte={champ.texte}
      role="depuisQuand"
      onPress={leCalendrierEstLa() ? ouvrir : undefined}
      parle={`${LIBELLE} ${champ.texte}`}
    />
  );
}
