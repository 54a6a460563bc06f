import {
  memo,
  type ReactNode,
  type RefObject,
  startTransition,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { ScrollView, type ScrollViewProps, useWindowDimensions, View } from 'react-native';
import { useGeste } from '../controls/useGeste';

/** Outlives the list, so that whoever comes back finds it where it was. It is written in place. */
export interface MemoireDeListe {
  defilement: number;
  /** Of the rows that were shown, by their place. */
  hauteurs: number[];
  /** The height of what stands before the rows. */
  avant?: number;
}

/** A row to bring into sight. */
export interface CibleDeLaListe {
  place: number;
  /** Kept free above it. Without that it goes to the middle, and only if it is out of sight. */
  air?: number;
  /** Where it isn't far. */
  enDouceur?: boolean;
  onAtteinte?: () => void;
}

/** Rows are measured as they show, which moves those after them: a target is followed until it has stood still. */
const IMAGES_DE_CALME = 8;

export interface ProprietesDeLaLongueListe extends Omit<ScrollViewProps, 'children' | 'ref'> {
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
  /** The place of a row that stays drawn wherever the list goes, over its neighbours. */
  tenue?: number;
  /** Each new record scrolls the list. */
  cible?: CibleDeLaListe | null;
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
  tenue = -1,
  cible,
  onScroll,
  onLayout,
  ...defilement
}: ProprietesDeLaLongueListe) {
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
  if (tenue >= 0 && tenue < debut) places.unshift(tenue);
  if (tenue >= fin && tenue < combien) places.push(tenue);

  const decalagePour = useGeste(({ place, air }: CibleDeLaListe): number | null => {
    const haut = mesures.avant + hauteurEntre(0, place);
    if (air !== undefined) return Math.max(0, haut - air);
    const enVue = haut >= memoire.defilement && haut + hauteurDe(place) <= memoire.defilement + mesures.visible;
    return enVue ? null : Math.max(0, haut - (mesures.visible - hauteurDe(place)) / 2);
  });
  useEffect(() => {
    if (!cible) return;
    let vise: number | null = null;
    let calme = 0;
    const viser = () => {
      const y = decalagePour(cible);
      calme += 1;
      if (y !== null && y !== vise) {
        const proche = Math.abs(y - memoire.defilement) < 2 * mesures.visible;
        ref.current?.scrollTo({ y, animated: proche && cible.enDouceur === true });
        vise = y;
        calme = 0;
      }
      if (calme < IMAGES_DE_CALME) image = requestAnimationFrame(viser);
      else cible.onAtteinte?.();
    };
    let image = requestAnimationFrame(viser);
    return () => cancelAnimationFrame(image);
  }, [cible, decalagePour, memoire, mesures, ref]);

  useLayoutEffect(() => {
    if (etaitAilleurs.current) ref.current?.scrollTo({ y: memoire.defilement, animated: false });
  }, [sujet, memoire, ref]);

  const remplirLaVue = () => {
    if (fenetreA(montre.depuis, 0)[1] > fin) setMontre((actuel) => ({ ...actuel }));
  };
  const mesurer = useGeste((place: number, mesuree: number) => {
    const prevue = hauteurDe(place);
    memoire.hauteurs[place] = mesuree;
    // Lower than the row that had its place before, it may leave room in sight for rows that aren't drawn.
    if (mesuree < prevue) remplirLaVue();
  });

  return (
    <ScrollView
      {...defilement}
      ref={ref}
      // A browser has to be told to scroll; a phone is told too early, when nothing stands yet.
      contentOffset={aLOuverture}
      // A row above those in sight may turn out higher than was thought.
      // A row that is moved by hand would take the list along.
      maintainVisibleContentPosition={tenue < 0 ? { minIndexForVisible: 0 } : undefined}
      scrollEventThrottle={16}
      onLayout={(mesure) => {
        mesures.visible = mesure.nativeEvent.layout.height;
        // A window that grows shows more rows, without any scroll.
        remplirLaVue();
        onLayout?.(mesure);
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
      <View style={{ height: hauteurEntre(0, places[0] ?? debut) }} />
      {places.map((place, rang) => (
        <Rangee
          key={cle?.(place) ?? place}
          place={place}
          rangee={rangee}
          mesurer={mesurer}
          tenue={place === tenue}
          saut={rang > 0 ? hauteurEntre(places[rang - 1]! + 1, place) : 0}
        />
      ))}
      {/* After a fling Android holds on to this view, and would follow it to the end of the list if it stayed. */}
      <View key={`apres ${fin}`} style={{ height: hauteurEntre((places.at(-1) ?? fin - 1) + 1, combien) }} />
      {apres}
    </ScrollView>
  );
}

interface ProprietesDeLaRangee {
  place: number;
  rangee: (place: number) => ReactNode;
  mesurer: (place: number, hauteur: number) => void;
  tenue: boolean;
  /** The room of the rows before it that aren't drawn. */
  saut: number;
}

const Rangee = memo(function Rangee({ place, rangee, mesurer, tenue, saut }: ProprietesDeLaRangee) {
  const mesuree = useRef<number | null>(null);
  // A row that moves keeps its size, so nothing measures it again.
  useLayoutEffect(() => {
    if (mesuree.current !== null) mesurer(place, mesuree.current);
  }, [place, mesurer]);
  return (
    <View
      style={[saut > 0 && { marginTop: saut }, tenue && { zIndex: 1 }]}
      onLayout={({ nativeEvent }) => {
        mesuree.current = nativeEvent.layout.height;
        mesurer(place, mesuree.current);
      }}
    >
      {rangee(place)}
    </View>
  );
});
