import { useContext, useMemo, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { pasAPas } from '../../design/controls/steps';
import { Icone } from '../../design/icons/Icone';
import { MON_CARNET } from '../../design/layout/notebook';
import { BOUTON_DE_LA_VOIX } from '../../design/layout/wishes-and-menus';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { borner } from '../../store/rules/numbers';
import { SON_INTROUVABLE, tempsDeLaVoix, tempsParleDeLaVoix, type VoixAJouer } from '../rules/voice';
import { tempsDeLaLecture } from '../rules/wording';
import { SonRefuse, useLaVoix, voixDeLaTrace } from './FournisseurDeLaVoix';
import { leSonEstLa } from './share-voice';

const MOTS = { pause: 'Pause', ecouter: 'Écouter', position: 'Position dans la voix' } as const;

const { lecture } = MON_CARNET.voix;

/** The small button of a voice in a list. */
export function BoutonDeLaVoix({ voix, style }: { voix: VoixAJouer; style?: StyleProp<ViewStyle> }) {
  const lecteur = useLaVoix();
  const joue = voix.cle !== '' && lecteur.cle === voix.cle && lecteur.joue;
  const { icone, viewBox } = BOUTON_DE_LA_VOIX;
  return (
    <Pressable
      role="button"
      aria-label={joue ? MOTS.pause : MOTS.ecouter}
      disabled={!lecteur.possible}
      onPress={() => lecteur.basculer(voix)}
      style={[styles.petiteZone, style]}
    >
      <View style={styles.petitRond}>
        <Svg width={icone} height={icone} viewBox={viewBox}>
          <Path d={joue ? BOUTON_DE_LA_VOIX.pause : BOUTON_DE_LA_VOIX.lecture} fill={COULEURS.filetPuce} />
        </Svg>
      </View>
    </Pressable>
  );
}

interface Proprietes {
  son?: string | null;
  onde?: readonly number[] | null;
  dureeSon?: number | null;
  titre?: string;
}

/** A voice to listen to, whose wave leads to any of its seconds. */
export function ZoneDeLecture({ son, onde, dureeSon, titre }: Proprietes) {
  const lecteur = useLaVoix();
  const voix = voixDeLaTrace({ son, dureeSon, livreTitre: titre });
  const chargee = lecteur.cle === voix.cle;
  const joue = chargee && lecteur.joue;
  const ici = chargee ? lecteur.ici : 0;
  const duree = chargee && lecteur.duree > 0 ? lecteur.duree : voix.dureeSon / 1000;
  const absent = useMemo(() => !leSonEstLa({ son }), [son]);
  const refuse = useContext(SonRefuse) === son;
  const introuvable = Boolean(son) && (absent || refuse);
  const eteinte = !lecteur.possible || !son || introuvable;
  const largeur = useRef(0);
  const dessous = useTexteAgrandi() || introuvable;

  const aller = async (secondes: number) => {
    if (eteinte || duree <= 0 || !Number.isFinite(secondes)) return;
    if (chargee || (await lecteur.jouer(voix))) lecteur.avancer(borner(secondes, 0, duree));
  };
  const enCours = joue || ici > 0 ? tempsDeLaLecture(ici, duree) : tempsDeLaVoix(duree * 1000);
  return (
    <View style={styles.zone}>
      <Pressable
        role="button"
        aria-label={joue ? MOTS.pause : MOTS.ecouter}
        disabled={eteinte}
        hitSlop={ESPACES.tresPetit}
        onPress={() => lecteur.basculer(voix)}
        style={[styles.rond, introuvable && styles.eteint]}
      >
        <Icone
          role={joue ? 'mettreEnPause' : 'lancerLaLecture'}
          couleur={COULEURS.texteInverse}
          taille={lecture.picto}
        />
      </Pressable>
      <View
        accessible
        role="slider"
        aria-label={MOTS.position}
        aria-disabled={eteinte}
        aria-valuemin={0}
        aria-valuemax={Math.floor(duree)}
        aria-valuenow={Math.floor(Math.min(ici, duree))}
        aria-valuetext={`${tempsParleDeLaVoix(ici * 1000)} sur ${tempsParleDeLaVoix(duree * 1000)}`}
        {...pasAPas((de) => aller(ici + de * lecture.pasDuLecteurDEcran))}
        onLayout={({ nativeEvent }) => {
          largeur.current = nativeEvent.layout.width;
        }}
        onStartShouldSetResponder={() => !eteinte}
        onResponderRelease={({ nativeEvent }) => aller((nativeEvent.locationX / largeur.current) * duree)}
        style={[styles.piste, introuvable && styles.eteint]}
      >
        <Barres onde={onde ?? []} part={duree > 0 ? Math.min(1, ici / duree) : 0} />
      </View>
      <Text style={[styles.temps, dessous && styles.dessous]}>{introuvable ? SON_INTROUVABLE : enCours}</Text>
    </View>
  );
}

function Barres({ onde, part }: { onde: readonly number[]; part: number }) {
  return (
    <View style={styles.barres}>
      {onde.map((niveau, place) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a bar is nothing but its place
          key={place}
          style={[
            styles.barre,
            {
              height: Math.max(lecture.trait, Math.round(niveau * lecture.hauteur)),
              backgroundColor: (place + 0.5) / onde.length <= part ? ROLES.marque : COULEURS.ondeAVenir,
            },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  petiteZone: {
    width: BOUTON_DE_LA_VOIX.zone,
    height: BOUTON_DE_LA_VOIX.zone,
    alignItems: 'flex-end',
    justifyContent: 'center',
  },
  petitRond: {
    width: BOUTON_DE_LA_VOIX.rond,
    height: BOUTON_DE_LA_VOIX.rond,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: BOUTON_DE_LA_VOIX.rond / 2,
    borderWidth: BOUTON_DE_LA_VOIX.filet,
    borderColor: COULEURS.sable,
  },
  zone: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: lecture.ecart,
    paddingVertical: lecture.padVertical,
    paddingHorizontal: lecture.padCotes,
    borderRadius: MESURES.rayonCarte,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    backgroundColor: COULEURS.fondCarte,
  },
  rond: {
    width: lecture.rond,
    height: lecture.rond,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: lecture.rond / 2,
    backgroundColor: ROLES.actionPrincipale,
  },
  eteint: { opacity: lecture.opaciteEteinte },
  piste: { flex: 1, height: lecture.rond, justifyContent: 'center' },
  // Spread over the whole width, so that the bar under the finger is the second that plays.
  barres: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', pointerEvents: 'none' },
  barre: { width: lecture.trait, borderRadius: lecture.trait / 2 },
  temps: { ...TYPO.dureeDevantLaVoix, color: COULEURS.texteSecondaire },
  dessous: { width: '100%', marginTop: ESPACES.tresPetit, textAlign: 'right' },
});
