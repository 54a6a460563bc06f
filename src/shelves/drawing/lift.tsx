import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, type GestureResponderEvent, type StyleProp, type View, type ViewStyle } from 'react-native';
import { glisser } from '../../design/controls/motion';
import { useGeste } from '../../design/controls/useGeste';
import { ETAGERE } from '../../design/layout/shelves';
import { rvbDe } from '../../design/rules/contrast';
import { FIXES } from '../../design/tokens/colours';
import { vibrer } from '../../phone/device/haptics';
import type { EtagereEnBase } from '../../store/rules/records';
import type { Apercu } from './ApercuDuLivre';
import type { Appui } from './books';
import { defilementAuBord, type Etendue, livreSousLeDoigt, milieuDe } from './preview-places';
import { AIR_DE_LA_RANGEE, type PiloteDeLaRangee } from './scrolling-row';
import type { PlaceDuLivre, PlanDeLEtagere } from './shelf-layout';
import { teinteDuLivreSurLeBois } from './tints';

const { souleve: hauteur, transition, ombreDuLivre } = ETAGERE.apercu;

/** The shadow of what is held above the page. */
export function ombrePortee({ decalage, rayon, opacite }: Record<'decalage' | 'rayon' | 'opacite', number>): string {
  const { r, v, b } = rvbDe(FIXES.ombre)!;
  return `0px ${decalage}px ${rayon}px rgba(${r}, ${v}, ${b}, ${opacite})`;
}

const EN_L_AIR: ViewStyle = { zIndex: 1, boxShadow: ombrePortee(ombreDuLivre) };

interface ProprietesDuSoulevable {
  souleve: boolean;
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Moves the drawing of a book, not its place in the row. */
export function Soulevable({ souleve, style, children }: ProprietesDuSoulevable) {
  const [levee] = useState(() => new Animated.Value(0));
  const etait = useRef(false);
  useEffect(() => {
    if (etait.current !== souleve) glisser(levee, souleve ? -hauteur : 0, transition).start();
    etait.current = souleve;
  }, [souleve, levee]);
  return (
    <Animated.View style={[style, souleve && EN_L_AIR, { transform: [{ translateY: levee }] }]}>
      {children}
    </Animated.View>
  );
}

/** A book in the reader's hand. */
interface Prise {
  livreId: string;
  /** The one that the finger was put down on. */
  premier: string;
  /** The row that the finger slides along. */
  places: readonly PlaceDuLivre[];
  /** The finger is still down. */
  actif: boolean;
  /** It has moved: the drawing has taken the touch from the book. */
  vole: boolean;
  /** The drawing in the window, once it is measured. */
  rangee: Etendue | null;
}

interface Dessin {
  etagere: Pick<EtagereEnBase, 'id' | 'planche'>;
  plan: PlanDeLEtagere;
  apercu: Apercu | null;
  onOuvrirLivre?: (livreId: string) => void;
}

/** What a finger does that stays on a book: it lifts it, slides to others, and leaves their card open. */
export function useSoulevement(dessin: Dessin) {
  const dernier = useGeste(() => dessin);
  const cadre = useRef<View>(null);
  const pilote = useRef<PiloteDeLaRangee>(null);

  const [gestes] = useState(() => {
    let prise: Prise | null = null;

    /** From a place in the row to the window. */
    const decalage = (rangee: Etendue) => rangee.gauche - (pilote.current?.x() ?? 0);

    const montre = ({ places, livreId }: Prise, rangee: Etendue) => {
      const place = places.find(({ id }) => id === livreId)!;
      const teinte = teinteDuLivreSurLeBois(place.livre, dernier().etagere.planche);
      return { livreId, teinte, centre: milieuDe(place) + decalage(rangee) };
    };

    const commencer = (livreId: string, actif: boolean) => {
      const rang = dernier().plan.rangs.find(({ places }) => places.some(({ id }) => id === livreId));
      if (!rang) return;
      const tenue: Prise = { livreId, premier: livreId, places: rang.places, actif, vole: false, rangee: null };
      prise = tenue;
      if (actif) vibrer('leger');
      cadre.current?.measureInWindow((gauche, y, largeur, hauteurDuDessin) => {
        const { apercu, etagere } = dernier();
        if (prise !== tenue || !largeur) return;
        tenue.rangee = { gauche, largeur };
        apercu?.commencer({
          ...montre(tenue, tenue.rangee),
          etagereId: etagere.id,
          // The tallest book, once lifted, stays clear of the veil.
          cadre: { gauche, largeur, haut: y - AIR_DE_LA_RANGEE, hauteur: hauteurDuDessin + AIR_DE_LA_RANGEE },
          hautDeLaRangee: y - AIR_DE_LA_RANGEE,
          ouvrir: (id) => dernier().onOuvrirLivre?.(id),
          // The finger may have left before the answer came.
          posee: !tenue.actif,
        });
      });
    };

    const suivre = ({ nativeEvent: { pageX } }: GestureResponderEvent) => {
      if (!prise?.actif || !prise.rangee) return;
      const { rangee } = prise;
      const livreId = livreSousLeDoigt(prise.places, pageX - decalage(rangee)) ?? prise.livreId;
      if (livreId !== prise.livreId) vibrer('choix');
      prise.livreId = livreId;
      const pas = defilementAuBord(pageX, rangee);
      if (pas !== 0) pilote.current?.defilerDe(pas);
      dernier().apercu?.changer(montre(prise, rangee));
    };

    const lacher = () => {
      if (!prise?.actif) return;
      prise.actif = false;
      if (prise.rangee) dernier().apercu?.poser();
    };

    return {
      /** The touch belongs to this book: it would end with it, were the book no longer drawn. */
      livreTouche: () => (prise?.actif ? prise.premier : null),
      appuiSur: (livreId: string): Appui => ({
        onLongPress: () => commencer(livreId, true),
        onApercu: () => commencer(livreId, false),
        onPressOut() {
          if (!prise?.vole) lacher();
        },
      }),
      capture: {
        onMoveShouldSetResponderCapture() {
          if (prise?.actif) prise.vole = true;
          return prise?.actif ?? false;
        },
        // True keeps a phone's scroll views from taking the finger.
        onResponderGrant: () => true,
        onResponderTerminationRequest: () => false,
        onResponderMove: suivre,
        onResponderRelease: lacher,
        onResponderTerminate: lacher,
      },
    };
  });
  return { cadre, pilote, ...gestes };
}
