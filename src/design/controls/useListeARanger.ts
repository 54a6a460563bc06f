import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import {
  Animated,
  type GestureResponderHandlers,
  type HostInstance,
  type LayoutChangeEvent,
  PanResponder,
  type ScrollView,
} from 'react-native';
import { annoncer } from '../../phone/device/accessibility';
import { vibrer } from '../../phone/device/haptics';
import { RANGER } from '../layout/wishes-and-menus';
import {
  ACTIONS_DE_RANGEMENT,
  decalageDeLaVoisine,
  deplacerDansLaListe,
  hautDeLaPlace,
  type MesureDeLigne,
  placeDeLAction,
  placeDuGlisser,
} from '../rules/reordering';
import { glisser, useMouvementReduit } from './motion';
import { useGeste } from './useGeste';

interface Liste {
  ids?: readonly string[];
  actif?: boolean;
  /** Answers whether the order was accepted. */
  onRanger: (ids: string[], id: string, place: number) => boolean;
  /** The scroll view that holds the rows. */
  defilement: RefObject<ScrollView | null>;
  /** What is said of a row that has moved; its rank counts from 1. */
  parler?: (id: string, rang: number, total: number) => string;
  /** About how high a row is, for a list that draws only some of them. */
  hauteur?: number;
}

/** A move that the caller has accepted, and the order as it was before. */
interface Proposition {
  id: string;
  avant: string;
}

/** A row in the reader's hand. */
interface Prise {
  id: string;
  depuis: number;
  vers: number;
  /** Where the rows have their places, however they slide. */
  mesures: (MesureDeLigne | null)[];
  deplacement: number;
  defileAuDepart: number;
  /** The height of the finger in the window; unknown until it moves after a long press. */
  doigt: number | null;
  /** Lifted by a long press, whose finger the container then takes over. */
  parAppuiLong: boolean;
  suivie: boolean;
  posee: boolean;
}

function chemin({ mesures, depuis, vers }: Prise): number {
  return hautDeLaPlace(mesures, depuis, vers) - (mesures[depuis]?.y ?? 0);
}

/** The library's types forget this method. */
type VueQuiDefile = ScrollView & { getInnerViewRef: () => HostInstance | null };

/** What a keyboard does on a handle, where a browser offers no accessibility actions. */
const TOUCHES = new Map([
  ['ArrowUp', 'monter'],
  ['ArrowDown', 'descendre'],
  ['Home', 'enTete'],
  ['End', 'enBas'],
]);

interface Touche {
  nativeEvent: { key: string };
  preventDefault: () => void;
}

type Poignee = GestureResponderHandlers & { tabIndex: 0; onKeyDown: (touche: Touche) => void };

/** The one way to put a vertical list in order by hand. The caller keeps the order: this only proposes a new one. */
export function useListeARanger({ ids = [], actif = true, onRanger, defilement, parler, hauteur }: Liste) {
  const reduit = useMouvementReduit();
  const [montree, montrer] = useState<{ id: string; vers: number } | null>(null);
  const [proposition, setProposition] = useState<Proposition | null>(null);
  const derniers = useRef({ ids, actif, onRanger, reduit, hauteur });
  derniers.current = { ids, actif, onRanger, reduit, hauteur };

  const [liste] = useState(() => {
    const hauteurs = new Map<string, number>();
    /** The rows that are drawn elsewhere than at their place. */
    const decalees = new Set<string>();
    const decalages = new Map<string, Animated.Value>();
    const poignees = new Map<string, Poignee>();
    const vue = { haut: Number.NEGATIVE_INFINITY, bas: Number.POSITIVE_INFINITY, defile: 0, auPlus: 0 };
    let prise: Prise | null = null;
    let battement: ReturnType<typeof setInterval> | undefined;

    const decalage = (id: string): Animated.Value => {
      const valeur = decalages.get(id) ?? new Animated.Value(0);
      decalages.set(id, valeur);
      return valeur;
    };

    /** From the heights alone: a browser tells nothing of a row that has moved and kept its size. */
    const mesurerLesLignes = (): (MesureDeLigne | null)[] => {
      let bas = 0;
      return derniers.current.ids.map((id) => {
        const h = hauteurs.get(id) ?? derniers.current.hauteur;
        if (h === undefined) return null;
        bas += h;
        return { y: bas - h, h };
      });
    };

    const aller = (id: string, vers: number, duree: number, ensuite?: () => void) => {
      decalees.add(id);
      if (derniers.current.reduit) {
        decalage(id).setValue(vers);
        ensuite?.();
      } else {
        glisser(decalage(id), vers, duree).start(ensuite);
      }
    };

    const mesurerLaVue = () => {
      const defile = defilement.current;
      defile?.getNativeScrollRef()?.measureInWindow((_x, y, _largeur, hauteur) => {
        vue.haut = y;
        vue.bas = y + hauteur;
        (defile as VueQuiDefile).getInnerViewRef()?.measure((_x, _y, _largeur, contenu) => {
          vue.auPlus = Math.max(0, contenu - hauteur);
        });
      });
    };

    const lever = (id: string, doigt: number | null) => {
      const depuis = derniers.current.ids.indexOf(id);
      if (!derniers.current.actif || prise || depuis < 0) return;
      prise = {
        id,
        depuis,
        vers: depuis,
        mesures: mesurerLesLignes(),
        deplacement: 0,
        defileAuDepart: vue.defile,
        doigt,
        parAppuiLong: doigt === null,
        suivie: false,
        posee: false,
      };
      montrer({ id, vers: depuis });
      vibrer('leger');
      mesurerLaVue();
      battement = setInterval(defilerAuBord, RANGER.battement);
    };

    const suivre = (deplacement: number) => {
      if (!prise || prise.posee) return;
      prise.deplacement = deplacement;
      // Rows that came into sight since the lift were only guessed at.
      if (vue.defile !== prise.defileAuDepart) prise.mesures = mesurerLesLignes();
      const { id, depuis, vers: avant, mesures: figees } = prise;
      const trajet = deplacement + vue.defile - prise.defileAuDepart;
      decalage(id).setValue(trajet);
      const vers = placeDuGlisser(figees, depuis, trajet);
      if (vers === prise.vers) return;
      prise.vers = vers;
      montrer({ id, vers });
      const place = figees[depuis]?.h ?? 0;
      derniers.current.ids.forEach((autre, i) => {
        const ecart = decalageDeLaVoisine(i, depuis, vers, place);
        if (ecart !== decalageDeLaVoisine(i, depuis, avant, place)) aller(autre, ecart, RANGER.voisines);
      });
    };

    const defilerAuBord = () => {
      if (!prise || prise.doigt === null || !defilement.current) return;
      const sens = prise.doigt < vue.haut + RANGER.bord ? -1 : prise.doigt > vue.bas - RANGER.bord ? 1 : 0;
      const voulu = Math.min(vue.auPlus, vue.defile + sens * RANGER.pasDeDefilement);
      const defile = Math.max(0, voulu);
      if (sens === 0 || defile === vue.defile) return;
      vue.defile = defile;
      defilement.current.scrollTo({ y: defile, animated: false });
      suivre(prise.deplacement);
    };

    const proposer = (depuis: number, vers: number) => {
      const { ids: ordre, onRanger: ranger } = derniers.current;
      const id = ordre[depuis];
      if (id === undefined) return;
      if (ranger(deplacerDansLaListe(ordre, depuis, vers), id, vers)) setProposition({ id, avant: ordre.join('|') });
    };

    const poser = () => {
      if (!prise || prise.posee) return;
      clearInterval(battement);
      prise.posee = true;
      const { id, depuis, vers } = prise;
      aller(id, chemin(prise), RANGER.pose, () => {
        prise = null;
        montrer(null);
        // The list may have changed under the finger.
        if (vers !== depuis && derniers.current.ids[depuis] === id) proposer(depuis, vers);
      });
    };

    const agir = (id: string, action: string) => {
      const { ids: ordre } = derniers.current;
      const depuis = ordre.indexOf(id);
      const vers = placeDeLAction(action, depuis, ordre.length);
      if (vers !== null && !prise) proposer(depuis, vers);
    };

    const creerLaPoignee = (id: string): Poignee => {
      const { panHandlers } = PanResponder.create({
        onStartShouldSetPanResponder: () => derniers.current.actif,
        onMoveShouldSetPanResponder: () => derniers.current.actif,
        onPanResponderTerminationRequest: () => false,
        onPanResponderGrant: (_, { y0 }) => lever(id, y0),
        onPanResponderMove: (_, { dy, moveY }) => {
          if (prise) prise.doigt = moveY;
          suivre(dy);
        },
        onPanResponderRelease: poser,
        onPanResponderTerminate: poser,
      });
      return {
        ...panHandlers,
        tabIndex: 0,
        onKeyDown: (touche) => {
          const action = TOUCHES.get(touche.nativeEvent.key);
          if (!action || !derniers.current.actif) return;
          touche.preventDefault();
          agir(id, action);
        },
      };
    };

    const { panHandlers: capture } = PanResponder.create({
      onMoveShouldSetPanResponderCapture: () => {
        if (!prise?.parAppuiLong || prise.posee) return false;
        prise.suivie = true;
        return true;
      },
      onPanResponderTerminationRequest: () => false,
      onPanResponderMove: (_, { dy, moveY }) => {
        if (prise) prise.doigt = moveY;
        suivre(dy);
      },
      onPanResponderRelease: poser,
      onPanResponderTerminate: poser,
    });

    return {
      decalage,
      mesurerLaVue,
      capture,
      agir,
      mesurer: (id: string) => (mesure: LayoutChangeEvent) => {
        hauteurs.set(id, mesure.nativeEvent.layout.height);
      },
      /** For a move that the caller has worked out itself. */
      deplacer: (id: string, vers: number) => proposer(derniers.current.ids.indexOf(id), vers),
      surLeDefilement: (defile: number) => {
        vue.defile = defile;
      },
      poignee: (id: string): Poignee => {
        const poignee = poignees.get(id) ?? creerLaPoignee(id);
        poignees.set(id, poignee);
        return poignee;
      },
      appuiLong: (id: string) => lever(id, null),
      /** The press ends; unless the finger went on, the row goes back to its place. */
      relache: () => {
        if (prise && !prise.suivie && prise.deplacement === 0) poser();
      },
      /** How far below the place that it left the lifted row would land. */
      trait: (): number | null => prise && chemin(prise),
      toutRemettre: (enGlissant: boolean) => {
        if (prise) return;
        for (const id of [...decalees]) {
          if (enGlissant) aller(id, 0, RANGER.pose);
          else decalage(id).setValue(0);
        }
        if (!enGlissant) decalees.clear();
      },
      arreter: () => clearInterval(battement),
    };
  });

  const { toutRemettre, arreter, ...gestes } = liste;
  const soulevee = montree?.id ?? null;

  const ordre = ids.join('|');

  // The new order puts each row in its place; under the same order the rows slide back.
  const ordreDessine = useRef(ordre);
  const remettre = useGeste(() => {
    toutRemettre(ordre === ordreDessine.current);
    if (soulevee === null) ordreDessine.current = ordre;
  });
  useLayoutEffect(remettre, [ordre, soulevee]);

  // A caller may accept an order and keep the one it had: the reader hears only of a row that has moved.
  const direLaPlace = useGeste(() => {
    if (!proposition || proposition.avant === ordre || !parler) return;
    annoncer(parler(proposition.id, ids.indexOf(proposition.id) + 1, ids.length));
  });
  useEffect(direLaPlace, [proposition]);
  const arreterEnPartant = useGeste(arreter);
  useEffect(() => arreterEnPartant, []);

  return {
    ...gestes,
    soulevee,
    /** The last row that was moved; a new record for each move. */
    deplacee: proposition,
    enCours: soulevee !== null,
    reduit,
    actions: ACTIONS_DE_RANGEMENT,
    /** The rank that a row would have if the lifted one were dropped now; null when none is lifted. */
    rangPendant: (id: string): number | null =>
      montree && deplacerDansLaListe(ids, ids.indexOf(montree.id), montree.vers).indexOf(id) + 1,
  };
}

export type RangementDeLaListe = ReturnType<typeof useListeARanger>;
