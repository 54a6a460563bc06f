/** About what a screen shows. */
const LUS_ENSEMBLE = 64;

/** Whoever has so many read in one go is going through the whole list. */
const LUS_AVANT_DE_TOUT_LIRE = 512;

/**
 * For records of which a few fields are known: gives the whole one when somebody looks at it. They are read a screenful
 * at a time while the reader scrolls, and all together for a search. `lire` gives a whole record for each of those it is
 * asked. `voisins` is smaller for a list that is also shown out of order.
 */
export function lecteurALaDemande<Entier extends object, Debut extends object>(
  debuts: readonly Debut[],
  lire: (debuts: readonly Debut[]) => readonly Entier[],
  voisins = LUS_ENSEMBLE,
): (debut: Debut) => Entier {
  const entiers = new Map<Debut, Entier>();
  let regards = 0;
  let ensemble = voisins;
  let suite = 0;
  const oublierLesRegards = () => {
    regards = 0;
    suite = 0;
  };

  return (debut) => {
    const dejaLu = entiers.get(debut);
    if (dejaLu) return dejaLu;
    // A long scroll is many short goes.
    if (regards === 0) Promise.resolve().then(oublierLesRegards);
    regards += 1;
    const rang = debuts.indexOf(debut);
    // Whoever goes on where the last ones end may want as many again.
    ensemble = rang > 0 && rang === suite ? 2 * ensemble : voisins;
    if (Math.max(ensemble, regards * voisins) > LUS_AVANT_DE_TOUT_LIRE) ensemble = debuts.length;
    const premier = rang - (rang % ensemble);
    suite = premier + ensemble;
    const aLire = debuts.slice(premier, premier + ensemble).filter((voisin) => !entiers.has(voisin));
    lire(aLire).forEach((lu, i) => {
      entiers.set(aLire[i]!, lu);
    });
    return entiers.get(debut)!;
  };
}

/** The same as a list of whole records: for whoever uses it, it is a list like any other. */
export function completerALaDemande<Entier extends object, Debut extends Partial<Entier>>(
  debuts: readonly Debut[],
  lire: (debuts: readonly Debut[]) => readonly Entier[],
  voisins?: number,
): Entier[] {
  const entier = lecteurALaDemande(debuts, lire, voisins);
  const regard: ProxyHandler<Debut> = {
    get: (debut, champ) => Reflect.get(champ in debut ? debut : entier(debut), champ),
    has: (debut, champ) => champ in debut || champ in entier(debut),
    ownKeys: (debut) => Reflect.ownKeys(entier(debut)),
    getOwnPropertyDescriptor: (debut, champ) => Reflect.getOwnPropertyDescriptor(entier(debut), champ),
  };
  return debuts.map((debut) => new Proxy(debut, regard) as unknown as Entier);
}
