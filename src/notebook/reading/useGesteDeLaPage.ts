import { useEffect, useRef, useState } from 'react';
import type { GestureResponderEvent, ScrollView, ScrollViewProps, View, ViewProps } from 'react-native';
import { useGeste } from '../../design/controls/useGeste';
import { RECOPIER } from '../../design/layout/notebook';
import { borner } from '../../store/rules/numbers';
import { motA, type PlaceDuMot } from '../rules/page-layout';
import type { MotLu, SelectionDuPassage } from '../rules/page-text';
import { phraseDuMot, selectionEntre } from '../rules/passage';

const ENTRE_DEUX_PAS = 16;

interface Point {
  x: number;
  y: number;
}

interface Toucher {
  /** The point of the page that the finger holds, and where finger and page were when it came down. */
  tenu: Point;
  depart: Point;
  decalage: number;
  doigt: Point;
  /** The end of the selection that stays, once the finger selects. */
  ancre: number | null;
  appui?: ReturnType<typeof setTimeout>;
  defilement?: ReturnType<typeof setInterval>;
}

interface Page {
  mots: readonly MotLu[];
  places: readonly PlaceDuMot[];
  selection: SelectionDuPassage | null;
  onSelection: (selection: SelectionDuPassage | null) => void;
}

const doigtDe = ({ nativeEvent }: GestureResponderEvent): Point => ({ x: nativeEvent.pageX, y: nativeEvent.pageY });

/** A tap takes a sentence; a long press, or a handle, takes the words that the finger then slides over. */
export function useGesteDeLaPage({ mots, places, selection, onSelection }: Page) {
  const cadre = useRef<View>(null);
  const liste = useRef<ScrollView>(null);
  const vue = useRef({ haut: 0, hauteur: 0, contenu: 0, decalage: 0 }).current;
  const toucher = useRef<Toucher | null>(null);
  const [selectionne, setSelectionne] = useState(false);

  const lacher = useGeste(() => {
    clearTimeout(toucher.current?.appui);
    clearInterval(toucher.current?.defilement);
    toucher.current = null;
    setSelectionne(false);
  });
  useEffect(() => lacher, [lacher]);

  const etendre = useGeste(({ tenu, depart, doigt, decalage, ancre }: Toucher) => {
    const mot = motA(places, tenu.x + doigt.x - depart.x, tenu.y + doigt.y - depart.y + vue.decalage - decalage);
    if (mot !== null && ancre !== null) onSelection(selectionEntre(ancre, mot));
  });

  /** Near an edge the page moves on under the finger. */
  function defilerAuBord(tenue: Toucher): void {
    const { bordDuDefilement, pasDuDefilement } = RECOPIER;
    const y = tenue.doigt.y - vue.haut;
    const sens = Number(y > vue.hauteur - bordDuDefilement) - Number(y < bordDuDefilement);
    const decalage = borner(vue.decalage + sens * pasDuDefilement, 0, vue.contenu - vue.hauteur);
    if (sens === 0 || decalage === vue.decalage) return;
    vue.decalage = decalage;
    liste.current?.scrollTo({ y: decalage, animated: false });
    etendre(tenue);
  }

  function poser(evenement: GestureResponderEvent, tenu: Point, ancre: number | null): Toucher {
    lacher();
    // The foot grows with the selection, and the window slid in: where the page stands is asked each time.
    cadre.current?.measure((_x, _y, _largeur, _hauteur, _gauche, haut) => {
      vue.haut = haut;
    });
    const doigt = doigtDe(evenement);
    toucher.current = { tenu, depart: doigt, doigt, decalage: vue.decalage, ancre };
    return toucher.current;
  }

  function glisser(evenement: GestureResponderEvent): void {
    const tenue = toucher.current;
    if (!tenue) return;
    tenue.doigt = doigtDe(evenement);
    if (tenue.ancre !== null) {
      etendre(tenue);
      tenue.defilement ??= setInterval(() => defilerAuBord(tenue), ENTRE_DEUX_PAS);
      return;
    }
    const { depart, doigt } = tenue;
    if (Math.max(Math.abs(doigt.x - depart.x), Math.abs(doigt.y - depart.y)) > RECOPIER.glisse) lacher();
  }

  function taper({ x, y }: Point): void {
    const mot = motA(places, x, y, true);
    if (!selection) onSelection(mot === null ? null : phraseDuMot(mots, mot));
    else if (mot === null || mot < selection.debut || mot > selection.fin) onSelection(null);
  }

  const suivre: ViewProps = {
    onStartShouldSetResponder: () => true,
    onResponderMove: glisser,
    onResponderTerminationRequest: () => (toucher.current?.ancre ?? null) === null,
    onResponderTerminate: lacher,
  };
  return {
    cadre,
    defilement: {
      ref: liste,
      scrollEnabled: !selectionne,
      scrollEventThrottle: ENTRE_DEUX_PAS,
      onScroll({ nativeEvent }) {
        vue.decalage = nativeEvent.contentOffset.y;
      },
      onLayout({ nativeEvent }) {
        vue.hauteur = nativeEvent.layout.height;
      },
      onContentSizeChange(_, hauteur) {
        vue.contenu = hauteur;
      },
    } satisfies ScrollViewProps & { ref: typeof liste },

    page: {
      ...suivre,
      onResponderGrant(evenement) {
        const tenue = poser(
          evenement,
          { x: evenement.nativeEvent.locationX, y: evenement.nativeEvent.locationY },
          null,
        );
        tenue.appui = setTimeout(() => {
          tenue.ancre = motA(places, tenue.tenu.x, tenue.tenu.y);
          setSelectionne(tenue.ancre !== null);
          etendre(tenue);
        }, RECOPIER.appuiLong);
      },
      onResponderRelease() {
        if (toucher.current?.ancre === null) taper(toucher.current.tenu);
        lacher();
      },
    } satisfies ViewProps,

    /** `ancre` is the other end, which stays for the whole drag: a handle taken past it swaps the two. */
    poignee: (tenu: Point, ancre: number): ViewProps => ({
      ...suivre,
      onResponderGrant(evenement) {
        poser(evenement, tenu, ancre);
        setSelectionne(true);
        // Keeps Android's scroll view from taking the finger.
        return true;
      },
      onResponderRelease: lacher,
    }),
  };
}
