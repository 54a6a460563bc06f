import { useState } from 'react';
import { StyleSheet, type TextStyle, useWindowDimensions, View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';
import { MON_CARNET } from '../../design/layout/notebook';
import { Text } from '../../design/pieces/Text';
import { usePartQuiTient } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { PhotoAffichee } from '../../phone/pictures/picture';
import type { EntreeDuCarnet } from '../../store/rules/records';
import { net } from '../../store/rules/texts';
import { SIGNES_DES_TRACES } from '../rules/traces';
import { PhotoPerdue, usePhotoPerdue } from './lost-photo';

const { ligne, parLivre: sousUnLivre, exergue, debordDuG } = MON_CARNET;

/** A tall or slanted letter is given room on every side, which it takes back: Android cuts what leaves a text's box. */
export function enDebord(debord: number): TextStyle {
  return { padding: debord, margin: -debord, color: ROLES.marque };
}

/** Of a quotation, a note or a photo. */
export function SigneDeLaMarge({ trace: { type }, parLivre = false }: { trace: EntreeDuCarnet; parLivre?: boolean }) {
  if (type === 'photo') return <CoinsDePhoto taille={(parLivre ? sousUnLivre : ligne).coins} />;
  const guillemet = parLivre ? TYPO.signeCitationParLivre : TYPO.signeCitationLigne;
  const g = parLivre ? TYPO.gParLivre : TYPO.gDeLaLigne;
  return (
    <Text style={[type === 'citation' ? guillemet : g, enDebord(debordDuG.ligne)]}>
      {type === 'citation' ? SIGNES_DES_TRACES.citation : SIGNES_DES_TRACES.note}
    </Text>
  );
}

export function CoinsDePhoto({ taille, couleur = ROLES.marque }: { taille: number; couleur?: string }) {
  return (
    <Svg width={taille} height={taille} viewBox="0 0 18 18">
      <Rect x={3} y={3} width={12} height={12} fill="none" stroke={couleur} strokeWidth={1.2} />
      <Path d="M1.5 1.5h6l-6 6zM16.5 1.5h-6l6 6zM1.5 16.5h6l-6-6zM16.5 16.5h-6l6-6z" fill={couleur} />
    </Svg>
  );
}

interface ProprietesDeLaPhoto {
  uri: string | null;
  /** Across the whole line. */
  paysage?: boolean;
  enExergue?: boolean;
}

export function PhotoCollee({ uri, paysage = false, enExergue = false }: ProprietesDeLaPhoto) {
  const forme = paysage ? styles.paysage : styles.carree;
  const adresse = net(uri);
  const [perdue, perdre] = usePhotoPerdue(adresse);
  return (
    <View style={[styles.papier, enExergue ? styles.enExergue : forme]}>
      <View style={styles.photo}>
        {perdue ? (
          <PhotoPerdue taillePicto={ligne.photo.picto} />
        ) : (
          <PhotoAffichee adresse={adresse} resizeMode="cover" onEchec={perdre} style={StyleSheet.absoluteFill} />
        )}
      </View>
    </View>
  );
}

interface ProprietesDuTexte {
  style: TextStyle & { fontSize: number; lineHeight: number };
  lignesMax?: number;
  children: string;
}

/** Written on ruled paper: a rule under each line, wherever the lines fall. */
export function TexteRegle({ style, lignesMax, children }: ProprietesDuTexte) {
  const { fontScale } = useWindowDimensions();
  const [mesures, setMesures] = useState<number[] | null>(null);
  const [hauteur, setHauteur] = useState(0);
  const { part, onLayout } = usePartQuiTient(children, style.fontSize, false);
  // A browser doesn't tell its lines; they all have the same height.
  const combien = Math.round(hauteur / (style.lineHeight * fontScale));
  const basDesLignes = mesures ?? Array.from({ length: combien }, (_, rang) => ((rang + 1) * hauteur) / combien);
  return (
    <View onLayout={onLayout} style={styles.toutLeReste}>
      {basDesLignes.slice(0, lignesMax).map((bas) => (
        <View key={bas} style={[styles.reglure, { top: bas - MESURES.filet }]} />
      ))}
      <Text
        numberOfLines={lignesMax}
        onLayout={({ nativeEvent }) => setHauteur(nativeEvent.layout.height)}
        onTextLayout={({ nativeEvent }) => {
          const bas = nativeEvent.lines.map(({ y, height }) => y + height);
          setMesures((avant) => (avant?.join() === bas.join() ? avant : bas));
        }}
        style={[style, { fontSize: style.fontSize * part }]}
      >
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  papier: {
    padding: ligne.photo.bord,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetPhotoCollee,
    backgroundColor: COULEURS.fondCarte,
  },
  carree: { width: ligne.photo.cote, height: ligne.photo.cote },
  paysage: { width: '100%', aspectRatio: ligne.photo.paysage },
  enExergue: { height: exergue.photo.hauteur, padding: exergue.photo.bord },
  photo: { flex: 1, backgroundColor: COULEURS.parchemin },
  toutLeReste: { flex: 1 },
  reglure: { position: 'absolute', left: 0, right: 0, height: MESURES.filet, backgroundColor: COULEURS.reglure },
});
