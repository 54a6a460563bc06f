import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ETAGERE } from '../../design/layout/shelves';
import { COULEURS } from '../../design/tokens/colours';
import { borner } from '../../store/rules/numbers';
import type { Etendue } from './preview-places';
import { Degrade } from './textures';

/** Where each row was left, for as long as the app runs. */
const DEFILEMENTS = new Map<string, number>();

/** The row is drawn again each time that it has scrolled so far, and as much is drawn on either side of what shows. */
const PAS_DU_DESSIN = 120;

/** Above the books, within what scrolls: a lifted one would lose its head. */
export const AIR_DE_LA_RANGEE = ETAGERE.apercu.souleve;

export interface PiloteDeLaRangee {
  x: () => number;
  defilerDe: (pas: number) => void;
}

interface Proprietes {
  /** Of all that it holds, with its margins. */
  largeur: number;
  visible: number;
  deborde: boolean;
  /** Names the row, so that it is found again where it was left. */
  memoire?: string;
  /** No finger scrolls it. */
  bloque: boolean;
  pilote: Ref<PiloteDeLaRangee>;
  /** Draws what stands in this part of the row. */
  children: (enVue: Etendue) => ReactNode;
}

export function RangeeQuiDefile({ largeur, visible, deborde, memoire, bloque, pilote, children }: Proprietes) {
  const vue = useRef<ScrollView>(null);
  const [depart] = useState(() => ({ x: (memoire && DEFILEMENTS.get(memoire)) || 0, y: 0 }));
  const [suivi] = useState({ x: depart.x, retrouvee: depart.x === 0 });
  const [palier, setPalier] = useState(Math.round(depart.x / PAS_DU_DESSIN));
  const auPlus = deborde ? largeur - visible : 0;
  const dansLaRangee = (x: number) => borner(x, 0, auPlus);

  const noter = (x: number) => {
    suivi.x = x;
    if (memoire) DEFILEMENTS.set(memoire, x);
    setPalier(Math.round(x / PAS_DU_DESSIN));
  };
  const allerA = (x: number) => {
    noter(dansLaRangee(x));
    vue.current?.scrollTo({ x: suivi.x, animated: false });
  };
  useImperativeHandle(pilote, () => ({ x: () => dansLaRangee(suivi.x), defilerDe: (pas) => allerA(suivi.x + pas) }));

  return (
    <View style={styles.rangee}>
      <ScrollView
        horizontal
        ref={vue}
        contentOffset={depart}
        scrollEnabled={deborde && !bloque}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        // A browser tells the end of a scroll a moment later, even of a row that has gone.
        onScroll={({ nativeEvent }) => vue.current && noter(nativeEvent.contentOffset.x)}
        onContentSizeChange={() => {
          if (!suivi.retrouvee) allerA(depart.x);
          suivi.retrouvee = true;
        }}
      >
        <View style={[styles.contenu, { width: deborde ? largeur : visible }]}>
          {children({
            gauche: dansLaRangee(palier * PAS_DU_DESSIN) - PAS_DU_DESSIN,
            largeur: visible + 2 * PAS_DU_DESSIN,
          })}
        </View>
      </ScrollView>
      {deborde && <Degrade arrets={FONDU} style={styles.fondu} />}
    </View>
  );
}

const FONDU = [
  [0, `${COULEURS.fondPage}00`],
  [1, COULEURS.fondPage],
] as const;

const styles = StyleSheet.create({
  rangee: { marginTop: -AIR_DE_LA_RANGEE },
  contenu: { paddingTop: AIR_DE_LA_RANGEE },
  fondu: { position: 'absolute', top: 0, right: 0, bottom: 0, width: ETAGERE.rangee.fondu },
});
