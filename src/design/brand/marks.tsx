import { useEffect, useRef } from 'react';
import { Animated, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';
import { glisser, useMouvementReduit } from '../controls/motion';
import { PETITES_CAPITALES } from '../layout/figures';
import { NOM_APP } from '../pages/page-frame';
import { Text } from '../pieces/Text';
import { COULEURS } from '../tokens/colours';
import { ROLES } from '../tokens/roles';
import { MESURES } from '../tokens/spacing';
import { POLICES, TYPO } from '../tokens/type';
import { ETAT_VIDE, LOGOTYPE, OUVERTURE, TRACE_G } from './paths';

export const PHRASE_DE_LA_MARQUE = 'Ce que les livres nous laissent';

export const MARQUE = {
  seuilItalianno: 32, // smaller, the drawn letter would lose its thin strokes
  approchePetitesCapitales: 0.075,
  chargement: {
    cycle: 1900, // ms
    etapes: [0, 0.72, 0.86, 1], // without colour, full, still full, without colour again
    courbe: [0.4, 0, 0.5, 1],
    corpsParDefaut: 134,
  },
  ouverture: {
    tenue: 600, // ms
    sortie: 300, // ms
    margeBasse: 110,
    ecart: 48,
    hauteurLigne: 57.2,
    ligneDeBase: 51.2,
    largeurFilet: 84,
    ecartPhrase: 13,
  },
  pied: { bas: 34, largeurTrait: 40, ecart: 14 },
} as const;

const LETTRE = 'g';
const RANG_DE_LA_LETTRE = NOM_APP.indexOf(LETTRE);

export function LeG({ largeur, hauteur, couleur }: { largeur: number; hauteur: number; couleur: string }) {
  return (
    <Svg width={largeur} height={hauteur} viewBox={TRACE_G.viewBox}>
      <Path d={TRACE_G.d} fill={couleur} />
    </Svg>
  );
}

interface PropsDuMonogramme {
  corps?: number;
  couleur?: string;
  style?: StyleProp<TextStyle>;
}

export function MonogrammeG({ corps = MARQUE.seuilItalianno, couleur = ROLES.marque, style }: PropsDuMonogramme) {
  if (corps < MARQUE.seuilItalianno) {
    return (
      <Text
        role="img"
        aria-label={NOM_APP}
        style={[styles.petitG, { fontSize: corps, lineHeight: corps * 1.15 }, style]}
      >
        {LETTRE}
      </Text>
    );
  }
  const echelle = corps / TRACE_G.corps;
  const largeur = TRACE_G.largeur * echelle;
  const hauteur = TRACE_G.hauteur * echelle;
  return (
    <View accessible role="img" aria-label={NOM_APP} style={[{ width: largeur, height: hauteur }, style as ViewStyle]}>
      <LeG largeur={largeur} hauteur={hauteur} couleur={couleur} />
    </View>
  );
}

interface PropsDuLogotype {
  /** Drawn, or set as text among other words. */
  echelon?: 'affichage' | 'interface' | 'libelle';
  hauteur?: number;
  taille?: number;
  style?: StyleProp<TextStyle>;
}

export function Logotype({ echelon = 'affichage', hauteur = LOGOTYPE.hauteur, taille = 16, style }: PropsDuLogotype) {
  if (echelon === 'affichage') {
    const largeur = LOGOTYPE.largeur * (hauteur / LOGOTYPE.hauteur);
    return (
      <View
        accessible
        role="img"
        aria-label={NOM_APP}
        style={[{ width: largeur, height: hauteur }, style as ViewStyle]}
      >
        <Svg width={largeur} height={hauteur} viewBox={LOGOTYPE.viewBox}>
          <Path d={LOGOTYPE.lettres} fill={COULEURS.textePrincipal} />
          <Path d={LOGOTYPE.g} fill={ROLES.marque} />
        </Svg>
      </View>
    );
  }
  const [avant, apres] =
    echelon === 'libelle' ? [NOM_APP, ''] : [NOM_APP.slice(0, RANG_DE_LA_LETTRE), NOM_APP.slice(RANG_DE_LA_LETTRE + 1)];
  const capitales = [styles.capitales, { letterSpacing: taille * MARQUE.approchePetitesCapitales }];
  // The letter stands beside the capitals, not inside them: a browser would make it a capital too.
  return (
    <Text role="img" aria-label={NOM_APP} numberOfLines={1} style={[styles.nom, { fontSize: taille }, style]}>
      <Text style={capitales}>{avant}</Text>
      {echelon !== 'libelle' && <Text style={styles.lettreDuNom}>{LETTRE}</Text>}
      <Text style={capitales}>{apres}</Text>
    </Text>
  );
}

interface PropsDuChargement {
  corps?: number;
  /** Wins over `corps`. */
  hauteur?: number;
  message?: string;
  style?: StyleProp<ViewStyle>;
}

/** The letter fills with colour from below, then empties through the top, as long as the wait lasts. */
export function ChargementG({
  corps = MARQUE.chargement.corpsParDefaut,
  hauteur = TRACE_G.hauteur * (corps / TRACE_G.corps),
  message = 'Chargement',
  style,
}: PropsDuChargement) {
  const largeur = TRACE_G.largeur * (hauteur / TRACE_G.hauteur);
  const cadre = { width: largeur, height: hauteur };
  const reduit = useMouvementReduit();
  return (
    <View accessible role="progressbar" aria-label={message} style={[cadre, styles.coupe, style]}>
      {reduit ? (
        <LeG largeur={largeur} hauteur={hauteur} couleur={ROLES.chargement} />
      ) : (
        <>
          <LeG largeur={largeur} hauteur={hauteur} couleur={COULEURS.sable} />
          <CouleurQuiMonte largeur={largeur} hauteur={hauteur} />
        </>
      )}
    </View>
  );
}

/** A window slides over the mark while the letter inside it stays in place. */
function CouleurQuiMonte({ largeur, hauteur }: { largeur: number; hauteur: number }) {
  const avancement = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const cycle = Animated.loop(glisser(avancement, 1, MARQUE.chargement.cycle, MARQUE.chargement.courbe));
    cycle.start();
    return () => cycle.stop();
  }, [avancement]);
  const decale = (depart: number) =>
    avancement.interpolate({
      inputRange: [...MARQUE.chargement.etapes],
      outputRange: [depart, 0, 0, -depart],
    });
  return (
    <Animated.View style={[StyleSheet.absoluteFill, styles.coupe, { transform: [{ translateY: decale(hauteur) }] }]}>
      <Animated.View style={{ transform: [{ translateY: decale(-hauteur) }] }}>
        <LeG largeur={largeur} hauteur={hauteur} couleur={ROLES.chargement} />
      </Animated.View>
    </Animated.View>
  );
}

/** A few dashed books and one that leans: the shelf before its first book. */
export function EtagereMiniature({ style }: { style?: StyleProp<ViewStyle> }) {
  const { penche, ligne } = ETAT_VIDE;
  return (
    <View aria-hidden style={style}>
      <Svg
        width={ETAT_VIDE.largeur}
        height={ETAT_VIDE.hauteur}
        viewBox={`0 0 ${ETAT_VIDE.largeur} ${ETAT_VIDE.hauteur}`}
      >
        {ETAT_VIDE.pointilles.map((livre) => (
          <Rect
            key={livre.x}
            x={livre.x}
            y={livre.y}
            width={livre.largeur}
            height={livre.hauteur}
            rx={livre.rayon}
            fill="none"
            stroke={COULEURS.sable}
            strokeWidth={ETAT_VIDE.trait}
            strokeDasharray={[...ETAT_VIDE.tirets]}
          />
        ))}
        <Rect
          x={penche.x}
          y={penche.y}
          width={penche.largeur}
          height={penche.hauteur}
          rx={penche.rayon}
          fill={COULEURS.filigrane1}
          transform={`rotate(${penche.angle} ${penche.pivotX} ${penche.pivotY})`}
        />
        <Rect x={ligne.x} y={ligne.y} width={ligne.largeur} height={ligne.hauteur} fill={ROLES.marque} />
      </Svg>
    </View>
  );
}

const FILIGRANES = [COULEURS.filigrane1, COULEURS.filigrane2, COULEURS.filigrane3, COULEURS.filigrane4] as const;

/** A row of spines, hardly darker than the page. */
export function RangeeEnFiligrane({ largeur, style }: { largeur: number; style?: StyleProp<ViewStyle> }) {
  const { etagere } = OUVERTURE;
  return (
    <View aria-hidden style={style}>
      <Svg
        width={largeur}
        height={etagere.hauteur * (largeur / etagere.largeur)}
        viewBox={`0 0 ${etagere.largeur} ${etagere.hauteur}`}
      >
        {etagere.dos.map((dos) => (
          <Rect
            key={dos.x}
            x={dos.x}
            y={dos.y}
            width={dos.largeur}
            height={dos.hauteur}
            rx={etagere.rayon}
            fill={FILIGRANES[dos.teinte]}
            transform={'penche' in dos ? `rotate(${dos.penche} ${dos.pivotX} ${dos.pivotY})` : undefined}
          />
        ))}
      </Svg>
    </View>
  );
}

export function PiedDeMarque({ style }: { style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.pied, style]}>
      <View style={styles.traitDuPied} />
      <Text style={styles.phraseDuPied}>{PHRASE_DE_LA_MARQUE}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  petitG: { fontFamily: POLICES.marque600Italique, color: COULEURS.textePrincipal },
  nom: { fontFamily: POLICES.titre500, color: COULEURS.textePrincipal },
  capitales: { fontVariant: PETITES_CAPITALES },
  lettreDuNom: { fontFamily: POLICES.marque600Italique, color: ROLES.marque },
  coupe: { overflow: 'hidden' },
  pied: { alignItems: 'center', gap: MARQUE.pied.ecart },
  traitDuPied: { width: MARQUE.pied.largeurTrait, height: MESURES.filet, backgroundColor: COULEURS.bordure },
  phraseDuPied: { ...TYPO.phraseMarquePied, color: COULEURS.phraseMarque },
});
