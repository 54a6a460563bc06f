import { createContext, Fragment, type ReactNode, useContext, useEffect, useRef } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useGeste } from '../controls/useGeste';
import { useMemoire } from './useMemoire';

/** Told each time the record page around them scrolls. */
export const TemoinsDuDefilement = createContext(new Set<() => void>());

const RANGEES_PAR_PAQUET = 10;

interface Proprietes<T> {
  elements: readonly T[];
  rangee: (element: T) => ReactNode;
  /** About how high a row is; they are measured once they show. */
  hauteur: number;
  /** The card's own, and this list's name in it: the page is found again where it was left. */
  memoire: Record<string, unknown> | undefined;
  cle: string;
}

/** A list among the sections of a record page. It may be as long as a library: only the rows near the screen are drawn. */
export function RangeesDeLaPage<T extends { id: string }>({ elements, rangee, hauteur, memoire, cle }: Proprietes<T>) {
  const ecran = useWindowDimensions().height;
  const temoins = useContext(TemoinsDuDefilement);
  const liste = useRef<View>(null);
  const [{ debut, fin, hauteurs }, montrer] = useMemoire(memoire, cle, { debut: 0, fin: 1, hauteurs: [] as number[] });

  const paquets = Array.from({ length: Math.ceil(elements.length / RANGEES_PAR_PAQUET) }, (_, paquet) => paquet);
  const rangeesDu = (paquet: number) => elements.slice(paquet * RANGEES_PAR_PAQUET, (paquet + 1) * RANGEES_PAR_PAQUET);
  const hauteurDu = (paquet: number) => hauteurs[paquet] ?? rangeesDu(paquet).length * hauteur;
  const hauteurDes = (caches: number[]) => caches.reduce((total, paquet) => total + hauteurDu(paquet), 0);
  const seul = paquets.length <= 1;

  const regarder = useGeste(() =>
    liste.current?.measureInWindow((_, y) => {
      let bas = y;
      const proches = paquets.filter((paquet) => {
        const haut = bas;
        bas += hauteurDu(paquet);
        return bas > -ecran && haut < 2 * ecran;
      });
      const [premier] = proches;
      if (premier === undefined || (premier === debut && premier + proches.length === fin)) return;
      montrer({ debut: premier, fin: premier + proches.length, hauteurs });
    }),
  );
  useEffect(() => {
    if (seul) return;
    temoins.add(regarder);
    return () => void temoins.delete(regarder);
  }, [temoins, regarder, seul]);

  const [de, a] = seul ? [0, 1] : [debut, fin];
  return (
    <View ref={liste} onLayout={seul ? undefined : regarder}>
      <View style={{ height: hauteurDes(paquets.slice(0, de)) }} />
      {paquets.slice(de, a).map((paquet) => (
        <View
          key={paquet}
          onLayout={({ nativeEvent }) => {
            hauteurs[paquet] = nativeEvent.layout.height;
          }}
        >
          {rangeesDu(paquet).map((element) => (
            <Fragment key={element.id}>{rangee(element)}</Fragment>
          ))}
        </View>
      ))}
      <View style={{ height: hauteurDes(paquets.slice(a)) }} />
    </View>
  );
}
