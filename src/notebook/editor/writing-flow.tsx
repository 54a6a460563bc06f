import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react';
import { useGeste } from '../../design/controls/useGeste';
import { useLecture } from '../../store/app/useLecture';
import { themesDuCarnet } from '../../store/notebook/themes';
import { chargerLeCarnetDuLivre, chargerUneTrace } from '../../store/notebook/trace-reading';
import { livrePourLaPageBlanche } from '../../store/reading/readings';
import type { SeanceEnBase, TypeDeTrace } from '../../store/rules/records';
import type { LivreNomme } from '../rules/editor';
import { useGarderUneVoix } from '../voice/recording';
import { AppareilDeLaPage } from './AppareilDeLaPage';
import type { SaisieDuCarnet } from './draft';
import { FeuilleChoixDuLivre } from './FeuilleChoixDuLivre';
import { PlateauEnSurplomb } from './keep-a-trace';
import { PageBlanche } from './PageBlanche';
import { type QuandCEstEcrit, useSaisieDuCarnet } from './useSaisieDuCarnet';

interface Hote {
  onEcrit: QuandCEstEcrit;
  /** The open reading session, whose colour and time the recorder shows. */
  seance?: SeanceEnBase | null;
  /** A new trace may go to another book. */
  changerDeLivre?: boolean;
  /** A trace to open on the page; `onTraceModifiee` tells that the order was taken. */
  traceAModifier?: string | null;
  onTraceModifiee?: () => void;
}

export interface EcritureDUneTrace {
  /** Lays the tray of the four kinds over the screen. */
  proposer: (livre: LivreNomme) => void;
  commencer: (livre: LivreNomme, type: TypeDeTrace) => void;
  /** Tray, recorder, blank page and camera: windows all, to draw once and outside any scroll view. */
  element: ReactNode;
}

/** All that a screen needs so that the reader writes a trace from it. */
export function useEcritureDUneTrace({
  onEcrit,
  seance = null,
  changerDeLivre = false,
  traceAModifier = null,
  onTraceModifiee,
}: Hote): EcritureDUneTrace {
  const saisie = useSaisieDuCarnet({ onEcrit });
  const voix = useGarderUneVoix(saisie);
  const [plateau, setPlateau] = useState<LivreNomme | null>(null);

  const modifier = useGeste((traceId: string) => {
    const trace = chargerUneTrace(traceId);
    if (trace) saisie.reprendre(trace);
    onTraceModifiee?.();
  });
  useEffect(() => {
    if (traceAModifier) modifier(traceAModifier);
  }, [traceAModifier, modifier]);

  const commencer = useGeste((pour: LivreNomme, type: TypeDeTrace) => {
    setPlateau(null);
    if (type === 'voix') return void voix.ouvrir(pour, seance);
    saisie.commencer(pour.id, type);
    if (type === 'photo') saisie.ouvrirLAppareil({ dAbord: true });
  });

  const element = (
    <>
      {plateau && (
        <PlateauEnSurplomb
          visible
          livre={plateau}
          onTiers={(type) => commencer(plateau, type)}
          onFermer={() => setPlateau(null)}
        />
      )}
      <FenetresDuBrouillon
        saisie={saisie}
        enregistreur={voix.element}
        changerDeLivre={changerDeLivre}
        onReenregistrer={(livre) => voix.reenregistrer(livre, seance)}
      />
    </>
  );
  return { proposer: setPlateau, commencer, element };
}

interface Proprietes {
  saisie: SaisieDuCarnet;
  enregistreur: ReactNode;
  changerDeLivre: boolean;
  onReenregistrer: (livre: LivreNomme) => void;
}

function FenetresDuBrouillon({ saisie, enregistreur, changerDeLivre, onReenregistrer }: Proprietes) {
  const { entree, manque, appareilOuvert, appareilDAbord } = useSyncExternalStore(saisie.suivre, saisie.etat);
  const [choixDuLivre, setChoixDuLivre] = useState(false);
  const { id, livreId } = entree ?? {};
  const page = useLecture(() => (livreId ? lireAutourDe(livreId, id) : null), [id, livreId]);
  const titre = page?.livre?.titre ?? '';

  const auDessus = (
    <>
      {enregistreur}
      {appareilOuvert && (
        <AppareilDeLaPage
          pour={titre}
          onPrise={saisie.photoPrise}
          onAnnuler={appareilDAbord ? saisie.abandonner : saisie.fermerLAppareil}
          onChoisirDansLesPhotos={async () => {
            if (await saisie.choisirLaPhoto()) saisie.fermerLAppareil();
          }}
        />
      )}
    </>
  );
  const surLaPage = appareilDAbord ? null : entree;
  return (
    <>
      {!surLaPage && auDessus}
      <PageBlanche
        {...page}
        entree={surLaPage}
        manque={manque}
        sansChanger={!changerDeLivre}
        onEcrire={saisie.ecrire}
        onReprendrePhoto={() => saisie.ouvrirLAppareil()}
        onChoisirPhoto={saisie.choisirLaPhoto}
        onChangerDeLivre={() => setChoixDuLivre(true)}
        onGarder={saisie.enregistrer}
        onAbandonner={saisie.abandonner}
        onReenregistrer={() => livreId && onReenregistrer({ id: livreId, titre })}
      >
        {/* A window that must show above the page opens from within it. */}
        {auDessus}
        <FeuilleChoixDuLivre
          visible={choixDuLivre}
          onChoisir={(choisi) => {
            setChoixDuLivre(false);
            saisie.ecrire('livreId', choisi);
          }}
          onFermer={() => setChoixDuLivre(false)}
        />
      </PageBlanche>
    </>
  );
}

/** What the page shows around the draft. */
function lireAutourDe(livreId: string, id: string | undefined) {
  const livre = livrePourLaPageBlanche(livreId);
  const traces = chargerLeCarnetDuLivre(livreId);
  const origine = traces.find((trace) => trace.id === id) ?? null;
  return {
    livre,
    origine,
    support: origine?.supportDeLaTrace || origine?.support || livre?.support,
    themes: themesDuCarnet(),
    themesDuLivre: [...new Set(traces.flatMap(({ themes }) => themes))],
  };
}
