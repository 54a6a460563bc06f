import { useEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { laPlaceManque, suivreLaPlace } from '../../phone/data/room';
import { MessageDansLaFeuille } from '../pieces/messages';
import { MOTS_DE_L_ECHEC } from '../rules/failure-words';
import { EN_TETE, MESURES } from '../tokens/spacing';
import { phraseDeLEchec, suivreLEchec } from './writing';

/** One for each open window, the one on top last. */
const fenetres: ((dessus: boolean) => void)[] = [];

function useFenetreDuDessus(): boolean {
  const [dessus, setDessus] = useState(false);
  useEffect(() => {
    fenetres.at(-1)?.(false);
    fenetres.push(setDessus);
    setDessus(true);
    return () => {
      fenetres.splice(fenetres.indexOf(setDessus), 1);
      fenetres.at(-1)?.(true);
    };
  }, []);
  return dessus;
}

/** Tells of a write that failed. It stands at the top of the window, clear of the keyboard and of the field. */
export function AvisDEchec() {
  const dessus = useFenetreDuDessus();
  const sansPlace = useSyncExternalStore(suivreLaPlace, laPlaceManque);
  const phrase = useSyncExternalStore(suivreLEchec, phraseDeLEchec);
  const texte = sansPlace ? MOTS_DE_L_ECHEC.sansPlace : phrase;
  if (!dessus || texte === '') return null;
  return (
    <View style={styles.avis}>
      <MessageDansLaFeuille texte={texte} />
    </View>
  );
}

const styles = StyleSheet.create({
  avis: {
    position: 'absolute',
    zIndex: 10,
    top: EN_TETE.barreEtat,
    left: MESURES.margeExterieure,
    right: MESURES.margeExterieure,
    pointerEvents: 'none',
  },
});
