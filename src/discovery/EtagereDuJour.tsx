import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { DESSINE } from '../design/controls/large-print';
import { PETITES_CAPITALES } from '../design/layout/figures';
import { ETAGERE_DU_JOUR } from '../design/layout/suggestions';
import { Couverture } from '../design/pieces/cover';
import { Text } from '../design/pieces/Text';
import { COULEURS } from '../design/tokens/colours';
import { MESURES } from '../design/tokens/spacing';
import { POLICES } from '../design/tokens/type';
import { net } from '../store/rules/texts';

const { base, bande, face, planche, penche, sansCouverture } = ETAGERE_DU_JOUR;

/** Of the cover that is drawn. `ecart` is in the units of the shelf; the others are shares of a letter's size. */
const LETTRAGE = { ecart: 4, ligneDeLAuteur: 1.3, approche: 0.08, ligneDeLInitiale: 1.2 } as const;
const LIGNES = { auteur: 2, titre: 4 } as const;

export interface LivreExpose {
  titre: string;
  auteur?: string;
  couverture?: string | null;
}

const tailleDeLaFace = (largeur: number) => ({
  width: largeur,
  height: Math.round(largeur * MESURES.ratioCouverture),
  borderRadius: (face.rayon * largeur) / base,
});

const ombreALEchelle = (ombre: string, k: number) => ombre.replace(/([\d.]+)px/g, (_, px) => `${px * k}px`);

interface Proprietes {
  livre?: LivreExpose;
  /** Of the book that faces out; the whole drawing follows it. */
  largeur: number;
  sansLePremier?: boolean;
  /** The book's place stays empty. */
  enPointille?: boolean;
  /** Large enough to read the author and the title on a cover that is drawn. */
  grande?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A proposed book among a few spines. The card or the page around it speaks for it. */
export function EtagereDuJour({
  livre,
  largeur,
  sansLePremier = false,
  enPointille = false,
  grande,
  style,
}: Proprietes) {
  const k = largeur / base;
  const rangee = ETAGERE_DU_JOUR.dos.slice(sansLePremier ? 1 : 0);
  const autour = { marginHorizontal: (ETAGERE_DU_JOUR.autourDeLaFace - ETAGERE_DU_JOUR.entreLesDos) * k };
  const coins = { borderBottomLeftRadius: planche.rayonDuChant * k, borderBottomRightRadius: planche.rayonDuChant * k };
  const laFace =
    enPointille || !livre ? (
      <View key="face" style={[tailleDeLaFace(largeur), autour, styles.placeVide]} />
    ) : (
      <View key="face" style={[tailleDeLaFace(largeur), autour, { boxShadow: ombreALEchelle(face.ombre, k) }]}>
        <CouvertureDeFace livre={livre} largeur={largeur} grande={grande} />
      </View>
    );
  return (
    <View aria-hidden style={[styles.etagere, style]}>
      <View
        style={[styles.rangee, { gap: ETAGERE_DU_JOUR.entreLesDos * k, paddingHorizontal: ETAGERE_DU_JOUR.debord * k }]}
      >
        {rangee.map((dos) => (dos === 'face' ? laFace : <Dos key={dos.teinte} {...dos} k={k} />))}
      </View>
      <View style={[coins, { boxShadow: ombreALEchelle(planche.ombre, k) }]}>
        <View
          style={[styles.planche, { height: planche.hauteur * k, borderTopWidth: Math.max(1, planche.filet * k) }]}
        />
        <View style={[styles.chant, coins, { height: planche.chant * k }]} />
      </View>
    </View>
  );
}

function Dos({ k, ...dos }: { teinte: string; largeur: number; hauteur: number; penche?: boolean; k: number }) {
  const width = dos.largeur * k;
  const height = dos.hauteur * base * MESURES.ratioCouverture * k;
  const rayon = ETAGERE_DU_JOUR.rayonDuDos * k;
  return (
    <View
      style={[
        { width, height, backgroundColor: dos.teinte, borderTopLeftRadius: rayon, borderTopRightRadius: rayon },
        dos.penche && [styles.penche, { marginRight: width * penche.marge }],
      ]}
    >
      {[bande.haut, bande.bas].map((part) => (
        <View key={part} style={[styles.bande, { top: part * height, height: bande.epaisseur * k }]} />
      ))}
    </View>
  );
}

export function CouvertureDeFace({
  livre,
  largeur,
  grande = false,
}: {
  livre: LivreExpose;
  largeur: number;
  grande?: boolean;
}) {
  const Dessin = grande ? TitreEtAuteur : Initiale;
  return (
    <View style={[styles.face, tailleDeLaFace(largeur)]}>
      {net(livre.couverture) ? (
        <Couverture livre={livre} largeur={largeur} avecTitre={false} />
      ) : (
        <Dessin livre={livre} k={largeur / base} />
      )}
    </View>
  );
}

function Initiale({ livre, k }: { livre: LivreExpose; k: number }) {
  const [lettre = ''] = net(livre.titre);
  const fontSize = sansCouverture.initiale * k;
  const place = { left: sansCouverture.coinGauche * k, bottom: sansCouverture.coinBas * k };
  return (
    <Text
      allowFontScaling={false}
      style={[styles.lettres, styles.initiale, place, { fontSize, lineHeight: fontSize * LETTRAGE.ligneDeLInitiale }]}
    >
      {lettre.toLocaleUpperCase('fr')}
    </Text>
  );
}

function TitreEtAuteur({ livre, k }: { livre: LivreExpose; k: number }) {
  const corps = sansCouverture.auteur * k;
  const auteur = {
    fontSize: corps,
    lineHeight: corps * LETTRAGE.ligneDeLAuteur,
    letterSpacing: corps * LETTRAGE.approche,
  };
  const titre = { fontSize: sansCouverture.titre * k, lineHeight: sansCouverture.ligneDuTitre * k };
  return (
    <View
      style={{
        paddingVertical: sansCouverture.haut * k,
        paddingHorizontal: sansCouverture.cotes * k,
        gap: LETTRAGE.ecart * k,
      }}
    >
      {net(livre.auteur) !== '' && (
        <Text allowFontScaling={false} numberOfLines={LIGNES.auteur} style={[styles.lettres, styles.auteur, auteur]}>
          {livre.auteur}
        </Text>
      )}
      <View style={[styles.trait, { width: sansCouverture.trait * k, height: Math.max(1, k) }]} />
      <Text allowFontScaling={false} numberOfLines={LIGNES.titre} style={[styles.lettres, titre]}>
        {livre.titre}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  etagere: { alignSelf: 'center' },
  rangee: { flexDirection: 'row', alignItems: 'flex-end' },
  planche: { backgroundColor: planche.fond, borderTopColor: planche.couleurDuFilet },
  chant: { backgroundColor: planche.couleurDuChant },
  placeVide: { borderWidth: ETAGERE_DU_JOUR.tirete, borderStyle: 'dashed', borderColor: COULEURS.tireteDeLIA },

  penche: { transformOrigin: 'left bottom', transform: [{ rotate: `${penche.angle}deg` }] },
  bande: { position: 'absolute', left: 0, right: 0, backgroundColor: bande.couleur },

  face: { overflow: 'hidden', backgroundColor: sansCouverture.fond },
  lettres: { ...DESSINE, fontFamily: POLICES.titre500, color: sansCouverture.encre },
  initiale: { position: 'absolute', opacity: sansCouverture.opaciteDeLEncre },
  auteur: { fontVariant: PETITES_CAPITALES, opacity: sansCouverture.opaciteDeLAuteur },
  trait: { backgroundColor: sansCouverture.encre },
});
