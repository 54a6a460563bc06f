import { useDeferredValue, useMemo } from 'react';
import type { TraceEnListe } from '../../store/notebook/trace-reading';
import { motsDeLaRecherche } from '../../store/rules/search';
import { filtrerLeCarnet, ongletsDuCarnet, plierLaTrace, tracesParLivre } from '../rules/order-and-filters';
import { filtrerParEtiquettes, propositionsDeRecherche } from '../rules/themes-and-search';
import type { FiltreDuCarnet } from '../rules/traces';
import { phraseDuBilanDuCarnet } from '../rules/wording';
import { usePreparerLaRecherche } from './usePreparerLaRecherche';

type Traces = readonly TraceEnListe[];

/** The tabs count the traces before a kind is chosen. */
export function passerLeFiltre(carnet: Traces, { themes, recherche, etiquettes, type }: FiltreDuCarnet) {
  const avantLeType = filtrerParEtiquettes(filtrerLeCarnet(carnet, { themes, recherche }), etiquettes);
  return { avantLeType, traces: filtrerLeCarnet(avantLeType, { types: type ? [type] : [] }) };
}

export type TracesMontrees = ReturnType<typeof useTracesMontrees>;

/** What the filter keeps. It follows a step behind, so that a typed letter never waits for its search. */
export function useTracesMontrees(carnet: Traces, etat: FiltreDuCarnet, affichage: string) {
  const filtre = useDeferredValue(etat);
  usePreparerLaRecherche(carnet, plierLaTrace, etat.chercheOuverte);
  return useMemo(() => {
    const { avantLeType, traces } = passerLeFiltre(carnet, filtre);
    const { recherche, etiquettes, chercheOuverte } = filtre;
    const livres = affichage === 'livre' ? tracesParLivre(traces).size : 0;
    const cherches = [recherche, ...etiquettes.filter(({ genre }) => genre === 'mot').map(({ valeur }) => valeur)];
    return {
      filtre,
      traces,
      onglets: ongletsDuCarnet(avantLeType, filtre.type),
      phrase: phraseDuBilanDuCarnet({ ...filtre, affichage, combien: traces.length, livres }),
      propositions: chercheOuverte ? propositionsDeRecherche(traces, recherche, filtre) : [],
      /** To underline. */
      mots: cherches.flatMap(motsDeLaRecherche),
    };
  }, [carnet, filtre, affichage]);
}
