import { useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useLignesAuPlus } from '../../design/controls/large-print';
import { useGeste } from '../../design/controls/useGeste';
import type { RoleDIcone } from '../../design/icons/glyphs';
import { Icone } from '../../design/icons/Icone';
import { FAMILLE_IA } from '../../design/layout/suggestions';
import { RegionVivante } from '../../design/pieces/live-regions';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { MotsEntiers } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { MOTS_D_OU_CA_PART } from '../rules/universe';
import {
  type DepartDeLaVeine,
  dOuPartLaVeine,
  MOTS_DE_LA_VEINE,
  motsPourEpingler,
  nomDuModele,
  resultatEpingleLe,
  type SorteDeModele,
  texteDeLEpingle,
} from '../rules/vein';
import { PhraseDeLIA } from '../SigneIA';
import { CouvertureDeLaFamille, LigneDOuCaPart } from '../suggestion-pieces';
import { PortraitRond } from './PortraitRond';

const { modele: tete, epingler, encartEpingle, bulle, sansReseau, signe, page, typo } = FAMILLE_IA;

/** The book or the author that the vein starts from. */
export function ModeleDeLaVeine({ modele, style }: { modele: DepartDeLaVeine; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.modele, style]}>
      {modele.sorte === 'auteur' ? (
        <PortraitRond adresse={modele.portrait} nom={modele.nom} taille={tete.rond} />
      ) : (
        <CouvertureDeLaFamille livre={modele} largeur={tete.couverture} rayon={tete.rayonCouverture} />
      )}
      <View accessible role="heading" aria-level={2} aria-label={dOuPartLaVeine(modele)} style={styles.textes}>
        <LigneDOuCaPart texte={MOTS_D_OU_CA_PART.veine} />
        <MotsEntiers numberOfLines={useLignesAuPlus(2)} style={styles.nomDuModele}>
          {nomDuModele(modele)}
        </MotsEntiers>
      </View>
    </View>
  );
}

interface ProprietesDuBouton {
  libelle: string;
  parle?: string;
  picto?: RoleDIcone;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

export function BoutonAuTrait({ libelle, parle = libelle, picto, onPress, style }: ProprietesDuBouton) {
  return (
    <Pressable
      role="button"
      aria-label={parle}
      onPress={() => onPress()}
      style={({ pressed }) => [AU_TRAIT.bouton, pressed && AU_TRAIT.appuye, style]}
    >
      {picto && <Icone role={picto} taille={epingler.icone} cadre={epingler.icone} />}
      <Text style={AU_TRAIT.texte}>{libelle}</Text>
    </Pressable>
  );
}

interface ProprietesDeLaSerie {
  sorte: SorteDeModele;
  combien: number;
}

export function BoutonEpingler({ sorte, combien, onPress }: ProprietesDeLaSerie & { onPress: () => void }) {
  return <BoutonAuTrait picto="epingler" libelle={motsPourEpingler(sorte, combien)} onPress={onPress} />;
}

export function EncartEpingle({ le, sorte, combien }: ProprietesDeLaSerie & { le: string }) {
  return (
    <View accessible style={styles.encart}>
      <Icone role="epinglee" taille={encartEpingle.icone} cadre={encartEpingle.icone} />
      <View style={styles.textes}>
        <Text style={styles.titreDeLEncart}>{resultatEpingleLe(le)}</Text>
        <Text style={styles.texteDeLEncart}>{texteDeLEpingle(sorte, combien)}</Text>
      </View>
    </View>
  );
}

export function BulleEpinglee({ visible, onFini, bas = 0 }: { visible: boolean; onFini: () => void; bas?: number }) {
  const finir = useGeste(onFini);
  useEffect(() => {
    if (!visible) return;
    const minuterie = setTimeout(finir, bulle.duree);
    return () => clearTimeout(minuterie);
  }, [visible, finir]);
  return (
    <RegionVivante
      texte={visible ? MOTS_DE_LA_VEINE.bulle : ''}
      style={[styles.placeDeLaBulle, { bottom: Math.max(bulle.bas, bas) }]}
    >
      {visible && (
        <View style={styles.bulle}>
          <Icone role="epinglee" couleur={COULEURS.fondPage} taille={bulle.icone} cadre={bulle.icone} />
          <Text style={styles.texteDeLaBulle}>{MOTS_DE_LA_VEINE.bulle}</Text>
        </View>
      )}
    </RegionVivante>
  );
}

export function SansReseauDeLaVeine({ onReessayer }: { onReessayer: () => void }) {
  return (
    <View style={styles.sansReseau}>
      <Icone role="sansReseau" couleur={COULEURS.texteSecondaire} taille={sansReseau.icone} cadre={sansReseau.icone} />
      <Text style={styles.titreSansReseau}>{MOTS_DE_LA_VEINE.sansReseau}</Text>
      <Text style={styles.texteSansReseau}>{MOTS_DE_LA_VEINE.sansReseauTexte}</Text>
      <BoutonAuTrait libelle={MOTS_DE_LA_VEINE.reessayer} onPress={onReessayer} style={styles.reessayer} />
    </View>
  );
}

export function SigneDuResultat({ texte }: { texte: string }) {
  return <PhraseDeLIA texte={texte} style={styles.texteDuSigne} styleDuBloc={styles.signe} />;
}

/** The outlined buttons of the vein. */
export const AU_TRAIT = StyleSheet.create({
  bouton: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: epingler.ecart,
    minHeight: epingler.hauteur,
    paddingVertical: ESPACES.tresPetit,
    paddingHorizontal: ESPACES.moyen,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetPuce,
    borderRadius: epingler.rayon,
  },
  appuye: { backgroundColor: COULEURS.fondAppui },
  texte: { ...typo.bouton, flexShrink: 1, textAlign: 'center', color: COULEURS.textePrincipal },
});

const styles = StyleSheet.create({
  modele: { flexDirection: 'row', alignItems: 'center', gap: tete.ecart },
  textes: { flex: 1, gap: ESPACES.minuscule },
  nomDuModele: { ...typo.titreDuModele, color: COULEURS.textePrincipal },

  encart: {
    flexDirection: 'row',
    gap: encartEpingle.ecart,
    marginTop: tete.sousLeModele,
    paddingVertical: encartEpingle.haut,
    paddingHorizontal: encartEpingle.cotes,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: encartEpingle.rayon,
    backgroundColor: COULEURS.fondNote,
  },
  titreDeLEncart: { ...typo.titreDeLEncart, color: COULEURS.textePrincipal },
  texteDeLEncart: { ...typo.texteDeLEncart, color: COULEURS.texteCourant },

  placeDeLaBulle: {
    position: 'absolute',
    left: page.marge,
    right: page.marge,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  bulle: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: bulle.ecart,
    maxWidth: '100%',
    paddingVertical: bulle.haut,
    paddingHorizontal: bulle.cotes,
    borderRadius: bulle.rayon,
    backgroundColor: COULEURS.textePrincipal,
  },
  texteDeLaBulle: { ...typo.bulle, flexShrink: 1, color: COULEURS.fondPage },

  sansReseau: { alignItems: 'center', gap: sansReseau.ecart, marginTop: ESPACES.maximum },
  titreSansReseau: { ...typo.titreSansReseau, textAlign: 'center', color: COULEURS.textePrincipal },
  texteSansReseau: { ...typo.texteSansReseau, textAlign: 'center', color: COULEURS.texteSecondaire },
  reessayer: { alignSelf: 'stretch', marginTop: sansReseau.ecart },

  signe: { marginTop: signe.haut },
  texteDuSigne: { ...typo.signe, color: COULEURS.texteSecondaire },
});
