import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { useGeste } from '../../design/controls/useGeste';
import { MON_CARNET } from '../../design/layout/notebook';
import { LongueListe, type MemoireDeListe } from '../../design/pages/LongueListe';
import type { useLaListePasseDessous } from '../../design/pages/passing-under';
import { MESURES } from '../../design/tokens/spacing';
import { SYSTEME } from '../../phone/device/system';
import type { TraceEnListe } from '../../store/notebook/trace-reading';
import { jourLocal } from '../../store/rules/dates';
import { uneFoisParFiche } from '../../store/rules/texts';
import {
  type AffichageDuCarnet,
  combienSousLeLivre,
  exergueDuCarnet,
  type GroupeDUnLivre,
  livresDuCarnet,
  organiserLeCarnet,
  periodesADessiner,
  periodesDuCarnet,
  tracesMontreesDuLivre,
  triDuCarnet,
} from '../rules/order-and-filters';
import { type FiltreDuCarnet, unReglageDuCarnetEstPose } from '../rules/traces';
import { IntertitreDePeriode, LienToutesLesTraces, TeteDeLivre } from './group-headings';
import type { TracesMontrees } from './shown-traces';
import { ExergueDuCarnet, HAUTEUR_D_UNE_TRACE, LigneDeTrace } from './trace-rows';

type Traces = readonly TraceEnListe[];

type Livre = GroupeDUnLivre<TraceEnListe>;

type Rangee = { cle: string } & (
  | { quoi: 'exergue'; trace: TraceEnListe }
  | { quoi: 'periode'; titre: string; combien: number }
  | { quoi: 'livre'; groupe: Livre }
  | { quoi: 'trace'; trace: TraceEnListe; derniere: boolean }
  | { quoi: 'lien'; libelle: string; livreId: string }
);

/** Outlives the screen: whoever comes back to the tab finds the list where it was, and as long. */
const memoire: MemoireDeListe & { paquets: number; sujet: string | null } = {
  defilement: 0,
  hauteurs: [],
  paquets: 1,
  sujet: null,
};

function rangeesDe(traces: Traces): Rangee[] {
  return traces.map((trace, rang) => ({ quoi: 'trace', cle: trace.id, trace, derniere: rang === traces.length - 1 }));
}

/** The rows of a list, each made when it is asked for. */
type Rangees = Pick<readonly Rangee[], 'length' | 'at'>;

/** The rows for so many traces, and how many there are to draw in all. */
interface Vue {
  parPaquets: number;
  rangees: (budget: number) => Rangees;
}

function parDate(traces: Traces, filtre: FiltreDuCarnet, maintenant: Date): Vue {
  const exergue = exergueDuCarnet(traces, { etat: filtre });
  const autres = exergue ? traces.filter((trace) => trace !== exergue) : traces;
  const lignes = organiserLeCarnet(autres, triDuCarnet('date', filtre.inverse))[0]?.lignes;
  const enTete: Rangee[] = exergue ? [{ quoi: 'exergue', cle: exergue.id, trace: exergue }] : [];
  return {
    parPaquets: autres.length,
    rangees: (budget) =>
      enTete.concat(
        periodesADessiner(periodesDuCarnet(lignes, maintenant, budget), budget).flatMap(
          ({ titre, combien, lignes }): Rangee[] => [
            { quoi: 'periode', cle: `avant ${lignes[0]!.id}`, titre, combien },
            ...rangeesDe(lignes),
          ],
        ),
      ),
  };
}

function parLivre(traces: Traces, filtre: FiltreDuCarnet): Vue {
  const filtrePose = unReglageDuCarnetEstPose(filtre);
  const rangeesDuLivre = uneFoisParFiche((groupe: Livre) => {
    const { lignes, toutes } = tracesMontreesDuLivre(groupe.lignes, { filtrePose });
    const duLivre: Rangee[] = [{ quoi: 'livre', cle: groupe.cle, groupe }, ...rangeesDe(lignes)];
    if (toutes) duLivre.push({ quoi: 'lien', cle: `après ${groupe.cle}`, libelle: toutes, livreId: groupe.cle });
    return duLivre;
  });
  const groupes = livresDuCarnet(traces, filtre.triLivre);
  let length = 0;
  /** The place where each book begins. */
  const debuts = groupes.map(({ combien }) => {
    const debut = length;
    const montrees = combienSousLeLivre(combien, filtrePose);
    length += 1 + montrees + Number(montrees < combien);
    return debut;
  });
  const at = (place: number) => {
    let [rang, apres] = [0, groupes.length];
    while (apres - rang > 1) {
      const milieu = Math.floor((rang + apres) / 2);
      if (debuts[milieu]! <= place) rang = milieu;
      else apres = milieu;
    }
    return rangeesDuLivre(groupes[rang]!)[place - debuts[rang]!];
  };
  return { parPaquets: 0, rangees: () => ({ length, at }) };
}

interface Proprietes {
  montrees: TracesMontrees;
  affichage: AffichageDuCarnet;
  /** Grows with each new trace, which the reader finds at the top. */
  nouvelles: number;
  /** In place of the rows, when there is none. */
  sansTrace: ReactNode;
  suivi: ReturnType<typeof useLaListePasseDessous>;
  onOuvrirTrace: (traceId: string) => void;
  onOuvrirLivre: (livreId: string) => void;
}

export function ListeDuCarnet({
  montrees: { traces, filtre, mots },
  affichage,
  nouvelles,
  sansTrace,
  suivi,
  ...gestes
}: Proprietes) {
  const liste = useRef<ScrollView>(null);
  const ouvrirTrace = useGeste(gestes.onOuvrirTrace);
  const ouvrirLivre = useGeste(gestes.onOuvrirLivre);
  // Whatever the rows say of time depends on the day alone.
  const jour = jourLocal();
  const maintenant = useMemo(() => new Date(), [jour]);
  const [paquets, setPaquets] = useState(memoire.paquets);
  const budget = paquets * MON_CARNET.parPaquet;
  const vue = useMemo(
    () => (affichage === 'livre' ? parLivre(traces, filtre) : parDate(traces, filtre, maintenant)),
    [affichage, traces, filtre, maintenant],
  );
  const rangees = useMemo(() => vue.rangees(budget), [vue, budget]);
  const sujet = JSON.stringify([affichage, { ...filtre, chercheOuverte: false }]);
  // While the reader was away, another page may have changed the filter.
  if (memoire.sujet !== sujet && !liste.current) memoire.defilement = 0;
  memoire.sujet = sujet;

  const rangee = useCallback(
    (place: number) => {
      const une = rangees.at(place)!;
      switch (une.quoi) {
        case 'exergue':
          return (
            <ExergueDuCarnet trace={une.trace.entiere} maintenant={maintenant} onPress={() => ouvrirTrace(une.cle)} />
          );
        case 'periode':
          return <IntertitreDePeriode titre={une.titre} combien={une.combien} />;
        case 'livre':
          return (
            <TeteDeLivre
              livre={une.groupe.livre}
              combien={une.groupe.combien}
              premier={place === 0}
              onPress={() => ouvrirLivre(une.cle)}
            />
          );
        case 'lien':
          return <LienToutesLesTraces libelle={une.libelle} onPress={() => ouvrirLivre(une.livreId)} />;
        case 'trace':
          return (
            <LigneDeTrace
              trace={une.trace.entiere}
              derniere={une.derniere}
              parLivre={affichage === 'livre'}
              maintenant={maintenant}
              mots={mots}
              onPress={() => ouvrirTrace(une.cle)}
            />
          );
      }
    },
    [rangees, affichage, maintenant, mots, ouvrirTrace, ouvrirLivre],
  );

  return (
    <View style={styles.cadre} onLayout={suivi.auLayout}>
      <LongueListe
        ref={liste}
        combien={rangees.length}
        rangee={rangee}
        cle={(place) => rangees.at(place)!.cle}
        hauteur={HAUTEUR_D_UNE_TRACE}
        sujet={`${nouvelles} ${sujet}`}
        memoire={memoire}
        apres={rangees.length === 0 && sansTrace}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={SYSTEME.nom === 'web' ? 'none' : 'on-drag'}
        contentContainerStyle={styles.contenu}
        onContentSizeChange={suivi.auContenu}
        onScroll={(evenement) => {
          suivi.auDefilement(evenement);
          const { contentOffset, contentSize, layoutMeasurement } = evenement.nativeEvent;
          const reste = contentSize.height - contentOffset.y - layoutMeasurement.height;
          if (reste > MON_CARNET.avantLeBas || budget >= vue.parPaquets) return;
          memoire.paquets = paquets + 1;
          setPaquets(memoire.paquets);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  cadre: { flex: 1 },
  contenu: {
    flexGrow: 1,
    paddingHorizontal: MESURES.margeExterieure,
    paddingBottom: MON_CARNET.onglet.espaceBasDeListe,
  },
});
