import type { ReactNode } from 'react';
import { View } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';
import { COULEURS } from '../tokens/colours';
import { ROLES } from '../tokens/roles';

/** What waits for its place is dashed, what is there is flat, and one stroke bears the brand's colour. */
const TRAIT = 1.5;
const ATTENDU = { fill: 'none', stroke: COULEURS.sable, strokeWidth: TRAIT, strokeDasharray: [3, 4] } as const;
const LA = { fill: COULEURS.filigrane1 } as const;
const ACCENT = { stroke: ROLES.marque, strokeWidth: TRAIT, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;
const ECRIT = { stroke: COULEURS.sable, strokeWidth: 1, strokeLinecap: 'round' } as const;

/** Their size on the page, and the space that they are drawn in. */
const DESSINS = {
  livres: { largeur: 220, hauteur: 160, viewBox: '0 0 220 160', Dessin: DessinDeMesLivres },
  envies: { largeur: 200, hauteur: 130, viewBox: '0 0 200 130', Dessin: DessinDeMesEnvies },
  carnet: { largeur: 220, hauteur: 170, viewBox: '0 0 220 170', Dessin: DessinDuCarnet },
  etagere: { largeur: 250, hauteur: 185, viewBox: '0 0 240 178', Dessin: DessinDeLEtagere },
} as const;

export type DessinDuVide = keyof typeof DESSINS;

export function DessinDuLieuVide({ nom }: { nom: DessinDuVide }): ReactNode {
  if (!Object.hasOwn(DESSINS, nom)) {
    console.warn(`EcranVide : le dessin « ${nom} » n'existe pas.`);
    return null;
  }
  const { largeur, hauteur, viewBox, Dessin: Traits } = DESSINS[nom];
  return (
    <View aria-hidden>
      <Svg width={largeur} height={hauteur} viewBox={viewBox}>
        <Traits />
      </Svg>
    </View>
  );
}

/** A book waits for its place behind one that is there. */
function DessinDeMesLivres() {
  return (
    <>
      <Rect x={96} y={4} width={84} height={124} rx={3} {...ATTENDU} />
      <Rect x={44} y={32} width={84} height={124} rx={3} {...LA} />
      <Path d="M62 64h40" {...ACCENT} />
    </>
  );
}

/** A note is pinned over two books still to find. */
function DessinDeMesEnvies() {
  return (
    <>
      <G transform="rotate(-6 62 118)">
        <Rect x={30} y={22} width={64} height={96} rx={3} {...ATTENDU} />
      </G>
      <G transform="rotate(5 132 110)">
        <Rect x={100} y={14} width={64} height={96} rx={3} {...ATTENDU} />
      </G>
      <G transform="rotate(-4 102 84)">
        <Rect x={62} y={60} width={80} height={50} rx={2} {...LA} />
        <Path d="M72 76h58M72 86h52M72 96h36" {...ECRIT} />
      </G>
      <Circle cx={101} cy={61} r={4} fill={ROLES.marque} />
    </>
  );
}

/** A pencil lies across the page of a notebook. */
function DessinDuCarnet() {
  return (
    <>
      <Rect x={58} y={10} width={96} height={148} rx={3} {...ATTENDU} />
      {[30, 62, 94, 126].map((y) => (
        <Path key={y} d={`M64 ${y}h-12a5 5 0 0 0 0 10h12`} fill="none" stroke={COULEURS.sable} strokeWidth={TRAIT} />
      ))}
      <Path d="M80 56h50M80 72h34" {...ECRIT} />
      <G transform="translate(122 88) rotate(36)">
        <Rect x={-4.5} y={-64} width={9} height={112} {...LA} />
        <Path d="M-4.5 48h9L0 62z" {...LA} {...ACCENT} />
      </G>
    </>
  );
}

/** A shelf waits for its books, and for its name. */
function DessinDeLEtagere() {
  return (
    <>
      <Rect x={24} y={34} width={58} height={88} rx={3} {...ATTENDU} />
      <Rect x={90} y={44} width={16} height={78} rx={3} {...ATTENDU} />
      <Rect x={110} y={36} width={22} height={86} rx={3} {...ATTENDU} />
      <Rect x={136} y={50} width={14} height={72} rx={3} {...ATTENDU} />
      <Rect x={154} y={40} width={20} height={82} rx={3} {...ATTENDU} />
      <G transform="rotate(-12 196 122)">
        <Rect x={196} y={56} width={16} height={66} rx={3} {...ATTENDU} />
      </G>
      <Rect x={0} y={122} width={240} height={16} rx={1} {...LA} />
      <Rect x={0} y={122} width={240} height={TRAIT} fill={ROLES.marque} />
      <Path d="M170 138v10M194 138v10" {...ECRIT} />
      <Rect x={150} y={148} width={64} height={26} rx={2} {...ATTENDU} />
      <Path d="M160 158h40M160 166h28" {...ECRIT} />
    </>
  );
}
