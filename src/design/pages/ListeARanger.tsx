import { type ReactNode, useMemo } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useGeste } from '../controls/useGeste';
import type { RangementDeLaListe } from '../controls/useListeARanger';
import { LongueListe, type ProprietesDeLaLongueListe } from './LongueListe';

interface Proprietes extends Omit<ProprietesDeLaLongueListe, 'combien' | 'cle' | 'tenue'> {
  rangement: RangementDeLaListe;
  /** Names each row. */
  ids: readonly string[];
  /** Drawn where the lifted row would land. */
  trait?: ReactNode;
}

/** A long list whose rows are moved by hand. The one in the reader's hand stays drawn however far the list scrolls. */
export function ListeARanger({
  rangement,
  ids,
  rangee,
  trait,
  cible,
  scrollEnabled = true,
  onScroll,
  onLayout,
  ...liste
}: Proprietes) {
  const { soulevee, deplacee } = rangement;
  // A keyboard sends a row to the far end in one stroke: the list follows, and the handle keeps the focus.
  const placeDe = useGeste((id: string) => ids.indexOf(id));
  const suivie = useMemo(() => deplacee && { place: placeDe(deplacee.id) }, [deplacee, placeDe]);
  return (
    <View {...rangement.capture} style={styles.plein}>
      <LongueListe
        {...liste}
        combien={ids.length}
        cle={(place) => ids[place]!}
        tenue={ids.indexOf(soulevee ?? deplacee?.id ?? '')}
        cible={cible ?? suivie}
        scrollEnabled={scrollEnabled && !rangement.enCours}
        onLayout={(mesure) => {
          rangement.mesurerLaVue();
          onLayout?.(mesure);
        }}
        onScroll={(evenement) => {
          rangement.surLeDefilement(evenement.nativeEvent.contentOffset.y);
          onScroll?.(evenement);
        }}
        rangee={(place) => {
          const id = ids[place]!;
          return (
            <>
              {id === soulevee && trait && <View style={[styles.trait, { top: rangement.trait() }]}>{trait}</View>}
              <Animated.View
                onLayout={rangement.mesurer(id)}
                style={{ transform: [{ translateY: rangement.decalage(id) }] }}
              >
                {rangee(place)}
              </Animated.View>
            </>
          );
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  plein: { flex: 1 },
  trait: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
});
