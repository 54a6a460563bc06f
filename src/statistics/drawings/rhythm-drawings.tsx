import { Circle, Path, Rect } from 'react-native-svg';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { nombreLisible } from '../../store/rules/texts';
import { MESURES_DE_L_ONDE, MESURES_DES_COLONNES } from '../rules/measures';
import { type Colonnes, lesAnneesNommees, type Marque, type Onde } from '../rules/rhythm';
import { Dessin, ENCRE, type Inscription, SABLE } from './shapes';

const TONS_DE_L_ONDE = { encre: ENCRE, cuivre: ROLES.signal, sable: SABLE } as const;

const { corps } = CARTOGRAPHIE.rythme;

/** The model's lengths are multiplied by `u` across and by `v` down. */
interface Agrandissement {
  u: number;
  v: number;
}

type Proprietes = Partial<Agrandissement> & { largeur: number };

function Marques({ marques, u, v }: Agrandissement & { marques: readonly Marque[] }) {
  const { mediane, contour } = MESURES_DE_L_ONDE;
  return marques.map((marque) => {
    const encre =
      marque.ton === 'avenir'
        ? { fill: 'none', stroke: COULEURS.filetChamp, strokeWidth: contour * u }
        : { fill: TONS_DE_L_ONDE[marque.ton] };
    if (marque.forme === 'point') {
      return <Circle key={marque.cx} cx={marque.cx * u} cy={mediane * v} r={marque.r * u} {...encre} />;
    }
    const { x, y, largeur, hauteur } = marque;
    return (
      <Rect key={x} x={x * u} y={y * v} width={largeur * u} height={hauteur * v} rx={(largeur * u) / 2} {...encre} />
    );
  });
}

export function LOnde({ onde, largeur, u = 1, v = 1 }: Proprietes & { onde: Onde }) {
  const { hauteur, filet, annee: baseDeLAnnee, total: baseDuTotal } = MESURES_DE_L_ONDE;
  const annees = lesAnneesNommees(onde, (corps.repere * v) / u);
  const inscriptions = annees.flatMap(({ nom, total, milieu, cuivre }): Inscription[] => [
    {
      texte: nom,
      x: milieu * u,
      base: baseDeLAnnee * v,
      corps: corps.repere * v,
      ...(cuivre && { lettres: 'grasse', couleur: ROLES.signal }),
    },
    {
      texte: nombreLisible(total),
      x: milieu * u,
      base: baseDuTotal * v,
      corps: corps.total * v,
      lettres: 'grasse',
      couleur: cuivre ? ROLES.signal : ENCRE,
    },
  ]);
  return (
    <Dessin largeur={largeur} hauteur={hauteur * v} dit={onde.dit} inscriptions={inscriptions}>
      <Marques marques={onde.marques} u={u} v={v} />
      {annees.map(({ nom, de, a, cuivre }) => (
        <Path
          key={nom}
          d={`M${de * u} ${filet * v}H${a * u}`}
          stroke={cuivre ? ROLES.signal : COULEURS.bordure}
          strokeWidth={u}
        />
      ))}
    </Dessin>
  );
}

export function LesColonnes({
  colonnes: { colonnes, dit },
  largeur,
  u = 1,
  v = 1,
}: Proprietes & { colonnes: Colonnes }) {
  const { hauteur, lettre, nombre } = MESURES_DES_COLONNES;
  const inscriptions = colonnes.flatMap(({ milieu, repere, texte }): Inscription[] => [
    { texte: repere, x: milieu * u, base: lettre * v, corps: corps.repere * v },
    { texte, x: milieu * u, base: nombre * v, corps: corps.valeur * v, lettres: 'grasse', couleur: ENCRE },
  ]);
  return (
    <Dessin
      largeur={largeur}
      hauteur={hauteur * v}
      dit={dit}
      inscriptions={inscriptions.filter(({ texte }) => texte !== '')}
    >
      <Marques marques={colonnes} u={u} v={v} />
    </Dessin>
  );
}
