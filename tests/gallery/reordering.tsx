import { useRef, useState } from 'react';
import { Animated, type ScrollView as Defilement, ScrollView, StyleSheet, Text, View } from 'react-native';
import { TIRE_AU_DOIGT } from '../../src/design/controls/motion';
import { useListeARanger } from '../../src/design/controls/useListeARanger';
import { Icone } from '../../src/design/icons/Icone';
import { Pressable } from '../../src/design/pieces/Pressable';
import { COULEURS } from '../../src/design/tokens/colours';
import { ESPACES, MESURES } from '../../src/design/tokens/spacing';
import { TYPO } from '../../src/design/tokens/type';

const TITRES = ['Candide', 'Zadig', 'L’Ingénu', 'Micromégas', 'Memnon', 'Babouc', 'Jeannot', 'Scarmentado'];
const LIVRES = [...TITRES, ...TITRES.map((titre) => `${titre}, tome 2`), ...TITRES.map((titre) => `${titre}, tome 3`)];

/** A list as its screens draw it: each row has a handle, and rises after a long press too. */
export function PageARanger() {
  const [livres, setLivres] = useState(LIVRES);
  const defilement = useRef<Defilement>(null);
  const rangement = useListeARanger({
    ids: livres,
    onRanger(ordre, livre) {
      // As where two rows stand for one thing: the move is accepted, and the order is the same.
      if (livre !== 'Memnon') setLivres(ordre);
      return true;
    },
    defilement,
    parler: (titre, rang, total) => `${titre}, rang ${rang} sur ${total}`,
  });
  return (
    <ScrollView
      ref={defilement}
      role="main"
      style={styles.page}
      contentContainerStyle={styles.contenu}
      scrollEnabled={!rangement.enCours}
      scrollEventThrottle={16}
      onLayout={rangement.mesurerLaVue}
      onScroll={(defile) => rangement.surLeDefilement(defile.nativeEvent.contentOffset.y)}
    >
      <Text role="heading" aria-level={1} style={[TYPO.titrePage, styles.titre, styles.tete]}>
        Rangement
      </Text>
      <View {...rangement.capture}>
        {livres.map((livre, i) => (
          <Animated.View
            key={livre}
            onLayout={rangement.mesurer(livre)}
            style={[
              styles.ligne,
              rangement.soulevee === livre && styles.soulevee,
              { transform: [{ translateY: rangement.decalage(livre) }] },
            ]}
          >
            <Pressable
              role="button"
              style={styles.texte}
              onLongPress={() => rangement.appuiLong(livre)}
              onPressOut={rangement.relache}
            >
              <Text style={[TYPO.texteMenu, styles.titre]}>{`${rangement.rangPendant(livre) ?? i + 1}. ${livre}`}</Text>
            </Pressable>
            <View
              {...rangement.poignee(livre)}
              role="button"
              aria-label={`Déplacer ${livre}`}
              style={[styles.poignee, TIRE_AU_DOIGT]}
            >
              <Icone role="poignee" couleur={COULEURS.texteSecondaire} />
            </View>
          </Animated.View>
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: COULEURS.fondPage },
  contenu: { padding: MESURES.margeExterieure },
  titre: { color: COULEURS.textePrincipal },
  tete: { marginBottom: ESPACES.grand },
  ligne: {
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.bordure,
    backgroundColor: COULEURS.fondPage,
  },
  soulevee: { zIndex: 1, backgroundColor: COULEURS.fondCarte },
  texte: { flex: 1, paddingVertical: ESPACES.grand },
  poignee: { padding: ESPACES.moyen },
});
