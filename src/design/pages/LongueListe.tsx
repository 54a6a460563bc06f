import {
  memo,
  type ReactNode,
  type RefObject,
  startTransition,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { ScrollView, type ScrollViewProps, useWindowDimensions, View } from 'react-native';

/** Outlives the list, so that whoever comes back finds it where it was. It is written in place. */
export interface MemoireDeListe {
  defilement: number;
  /** Of the rows that were shown, by their place. */
  hauteurs: number[];
  /** The height of what stands before the rows. */
  avant?: number;
}

interface Proprietes extends Omit<ScrollViewProps, 'children' | 'ref'> {
  combien: number;
  /** Draws the row of a place. Another function draws them all anew. */
  rangee: (place: number) => ReactNode;
  /** Names the row of a place, for rows with a state of their own: it follows them when others come or go. */
  cle?: (place: number) => string;
  /** About how high a row is; each is measured once it shows. */
  hauteur: number;
  /** What the list is about. Another subject begins at the top. */
  sujet: unknown;
  memoire: MemoireDeListe;
  avant?: ReactNode;
  apres?: ReactNode;
  ref: RefObject<ScrollView | null>;
}

/** A list as long as a library: only the rows around those in sight are drawn. */
export function LongueListe({
  combien,
  rangee,
  cle,
  hauteur,
  sujet,
  memoire,
  avant,
  apres,
  ref,
  onScroll,
  ...defilement
}: Proprietes) {
  const ecran = useWindowDimensions().height;
  const hauteurDe = (place: number) => memoire.hauteurs[place] ?? hauteur;
  const hauteurEntre = (debut: number, fin: number) => {
    let total = 0;
    for (let place = debut; place < fin; place += 1) total += hauteurDe(place);
    return total;
  };
  const [mesures] = useState(() => {
    const tete = memoire.avant ?? 0;
    // The list may have shrunk while the reader was elsewhere.
    const bout = tete + hauteurEntre(0, combien);
    if (memoire.defilement > bout) memoire.defilement = Math.max(0, bout - ecran);
    return { avant: tete, visible: ecran };
  });
  // What the reader waits for is drawn first, and the rest once it stands.
  const [montre, setMontre] = useState(() => ({ sujet, depuis: memoire.defilement, autour: 0 }));
  const [aLOuverture] = useState({ x: 0, y: memoire.defilement });
  const etaitAilleurs = useRef(memoire.defilement > 0);
  if (montre.sujet !== sujet) {
    etaitAilleurs.current = memoire.defilement > 0;
    memoire.defilement = 0;
    setMontre({ sujet, depuis: 0, autour: 0 });
  }
  useEffect(() => {
    if (montre.autour === 0) startTransition(() => setMontre((actuel) => ({ ...actuel, autour: 1 })));
  }, [montre]);

  /** The rows in sight at this offset, and those of so many screens above and below. */
  const fenetreA = (decalage: number, autour: number): [debut: number, fin: number] => {
    const marge = autour * mesures.visible;
    let bas = mesures.avant;
    let debut = 0;
    while (debut < combien && bas + hauteurDe(debut) < decalage - marge) bas += hauteurDe(debut++);
    let fin = debut;
    while (fin < combien && bas < decalage + mesures.visible + marge) bas += hauteurDe(fin++);
    return [debut, fin];
  };
  const [debut, fin] = fenetreA(montre.depuis, montre.autour);
  const places = Array.from({ length: fin - debut }, (_, rang) => debut + rang);

  useLayoutEffect(() => {
    if (etaitAilleurs.current) ref.current?.scrollTo({ y: memoire.defilement, animated: false });
  }, [sujet, memoire, ref]);

  const mesurer = useCallback(
    (place: number, mesuree: number) => {
      memoire.hauteurs[place] = mesuree;
    },
    [memoire],
  );

  return (
    <ScrollView
      {...defilement}
      ref={ref}
      // A browser has to be told to scroll; a phone is told too early, when nothing stands yet.
      contentOffset={aLOuverture}
      // A row above those in sight may turn out higher than was thought.
      maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
      scrollEventThrottle={16}
      onLayout={({ nativeEvent }) => {
        mesures.visible = nativeEvent.layout.height;
      }}
      onScroll={(evenement) => {
        // A browser tells the end of a scroll a moment later, even of a list that has gone.
        if (!ref.current) return;
        const { y } = evenement.nativeEvent.contentOffset;
        memoire.defilement = y;
        const auLoin = Math.abs(y - montre.depuis) > mesures.visible;
        const [premiere, derniere] = fenetreA(y, 1);
        if (premiere !== debut || derniere !== fin) setMontre({ sujet, depuis: y, autour: auLoin ? 0 : 1 });
        onScroll?.(evenement);
      }}
    >
      <View
        onLayout={({ nativeEvent }) => {
          mesures.avant = nativeEvent.layout.height;
          memoire.avant = mesures.avant;
        }}
      >
        {avant}
      </View>
      <View style={{ height: hauteurEntre(0, debut) }} />
      {places.map((place) => (
        <Rangee key={cle?.(place) ?? place} place={place} rangee={rangee} mesurer={mesurer} />
      ))}
      {/* After a fling Android holds on to this view, and would follow it to the end of the list if it stayed. */}
      <View key={`apres ${fin}`} style={{ height: hauteurEntre(fin, combien) }} />
      {apres}
    </ScrollView>
  );
}

interface ProprietesDeLaRangee {
  place: number;
  rangee: (place: number) => ReactNode;
  mesurer: (place: number, hauteur: number) => void;
}

const Rangee = memo(function Rangee({ place, rangee, mesurer }: ProprietesDeLaRangee) {
  const mesuree = useRef<number | null>(null);
  // A row that moves keeps its size, so nothing measures it again.
  useLayoutEffect(() => {
    if (mesuree.current !== null) mesurer(place, mesuree.current);
  }, [place, mesurer]);
  return (
    <View
      onLayout={({ nativeEvent }) => {
        mesuree.current = nativeEvent.layout.height;
        mesurer(place, mesuree.current);
      }}
    >
      {rangee(place)}
    </View>
  );
});
