import { type ReactNode, useCallback, useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import { regarderLeDixiemeLivre } from '../../account/doors/FeuilleDuDixiemeLivre';
import { ListeQuiSeLit } from '../../adding/import/LectureDeLaListe';
import { usePileDesPhotos } from '../../adding/photos/usePileDesPhotos';
import { BILAN_DU_LOT } from '../../design/layout/filing-and-entry';
import { GardeFou } from '../../design/pages/GardeFou';
import { MessageTemporaire } from '../../design/pieces/messages';
import { useAnnulationOfferte } from '../../design/pieces/pending-undo';
import { MODE_PAR_DEFAUT, ONGLET_AU_DEMARRAGE } from '../../design/tokens/tabs';
import { FeuilleDeLaPremiereLecture } from '../../discovery/FeuilleDeLaPremiereLecture';
import { MOTS_DE_LA_PREMIERE_LECTURE } from '../../discovery/rules/first-reading';
import { suivreLEtat } from '../../phone/device/app-state';
import { lireLeDroit } from '../../phone/pictures/camera';
import { ApercuDuLivre } from '../../shelves/drawing/ApercuDuLivre';
import { laBarreEstAcquise } from '../../store/app/home';
import { lEcranDuPrenomEstVu } from '../../store/app/settings';
import { lireReglage } from '../../store/database/setting-rows';
import { REGLAGE_QUI_VOYAGE } from '../../store/rules/settings-keys';
import {
  allerA,
  avecLeMessage,
  etatDeDepart,
  ouvrirLesEnvies,
  quitterLaPageEnPanne,
  rafraichir,
} from '../rules/router-state';
import { type PageDuRouteur, pageAMontrer } from '../rules/screen-choice';
import { PageAvecBarre } from '../tab-bar';
import { useLiens } from './links';
import { ouvrirLaDecouverte } from './openings';
import { PAGES } from './pages/table';
import { ouEtaitLeLecteur, useRetourAuMemeLieu } from './reader-place';
import { refermerCeQuiEstParti } from './removals';
import { creerLeRouteur, type PilesDuRouteur, type Routeur } from './router';
import { useDemarrage } from './start-up';

function useRouteur(): Routeur {
  const piles: PilesDuRouteur = {
    livres: usePileDesPhotos('photos des livres'),
    etagere: usePileDesPhotos('photos d’une étagère'),
  };
  const dernieres = useRef(piles);
  dernieres.current = piles;
  const [routeur] = useState(() => {
    const depart = etatDeDepart({
      onglet: ONGLET_AU_DEMARRAGE,
      premierLancementAMontrer: !lEcranDuPrenomEstVu(),
      mode: lireReglage(REGLAGE_QUI_VOYAGE.affichageDeMesLivres, MODE_PAR_DEFAUT) === 'liste' ? 'liste' : 'couverture',
      affichageDuCarnet: lireReglage(REGLAGE_QUI_VOYAGE.affichageDuCarnet, 'date'),
    });
    return creerLeRouteur({ ...depart, ...ouEtaitLeLecteur(piles) }, () => dernieres.current);
  });
  useRetourAuMemeLieu(routeur);

  // A pile that was emptied has no summary to come back to.
  useEffect(() => {
    if (piles.livres.vidages > 0 && routeur.etat().bilanDesPhotosOuvert)
      routeur.changer((etat) => ({ ...etat, bilanDesPhotosOuvert: false }));
  }, [routeur, piles.livres.vidages]);
  useEffect(() => {
    if (piles.etagere.vidages > 0 && routeur.etat().retourAuBilanDeLEtagere)
      routeur.changer((etat) => ({ ...etat, retourAuBilanDeLEtagere: false }));
  }, [routeur, piles.etagere.vidages]);
  useEffect(() => () => routeur.laisserPasserLeMessage(), [routeur]);
  return routeur;
}

/** Read without asking. The reader may have answered in a screen of the app, or in the phone's settings. */
function useCameraRefusee(page: PageDuRouteur): boolean {
  const [refusee, setRefusee] = useState(false);
  useEffect(() => {
    let suivi = true;
    const lire = () =>
      lireLeDroit().then(
        (droit) => {
          if (suivi) setRefusee(droit === 'refuse');
        },
        () => {},
      );
    lire();
    const arreter = suivreLEtat((etat) => {
      if (etat === 'active') lire();
    });
    return () => {
      suivi = false;
      arreter();
    };
  }, [page]);
  return refusee;
}

interface Proprietes {
  ouvertureFinie?: boolean;
  onRecommencer: () => void;
}

/** Shows the one page that the reader is on. Pages never call one another: they call back, and what is shown changes. */
export function Aiguilleur({ ouvertureFinie = true, onRecommencer }: Proprietes) {
  const routeur = useRouteur();
  const etat = useSyncExternalStore(routeur.abonner, routeur.etat);
  const page = pageAMontrer(etat, laBarreEstAcquise);
  const cameraRefusee = useCameraRefusee(page);
  useDemarrage(routeur);
  const lienEnRoute = useLiens(routeur, ouvertureFinie);
  useEffect(regarderLeDixiemeLivre);
  // The message waits behind a page that covers it, with its button.
  useAnnulationOfferte(etat.actionDuMessage !== null);
  useLayoutEffect(() => refermerCeQuiEstParti(routeur));

  const contexte = { routeur, etat, cameraRefusee, ouvertureFinie: ouvertureFinie && !lienEnRoute, onRecommencer };
  const { contenu, pleinEcran = false, sansBarre = false, dessus, couverte, messageDessus } = PAGES[page](contexte);
  const garde = (dessin: ReactNode) => (
    <GardeFou sujet={etat} onRetour={() => routeur.changer(quitterLaPageEnPanne)}>
      {dessin}
    </GardeFou>
  );
  if (pleinEcran) {
    return (
      <>
        {garde(contenu)}
        <ListeQuiSeLit />
      </>
    );
  }
  const message = <MessageDuRouteur routeur={routeur} />;
  return (
    <ApercuDuLivre>
      <PageAvecBarre
        onglet={etat.onglet}
        onChoisir={(onglet) => routeur.changer((actuel) => allerA(actuel, onglet))}
        avecBarre={!sansBarre}
        dessus={
          dessus && (
            <>
              {garde(dessus)}
              {messageDessus && message}
            </>
          )
        }
        couverte={couverte}
      >
        {garde(contenu)}
        {!messageDessus && message}
        <ListeQuiSeLit />
        <PremiereLecture routeur={routeur} demandee={etat.premiereLectureDemandee} />
      </PageAvecBarre>
    </ApercuDuLivre>
  );
}

function MessageDuRouteur({ routeur }: { routeur: Routeur }) {
  const { texte, actionDuMessage } = routeur.etat();
  // Another function starts the time again. Words alone go at their time, whatever the reader does meanwhile.
  const laisserPasserCesMots = useCallback(() => routeur.laisserPasserLeMessage(), [routeur, texte]);
  return (
    <MessageTemporaire
      visible={texte !== ''}
      texte={texte}
      action={actionDuMessage?.action}
      bas={BILAN_DU_LOT.margeDuMessage}
      onAction={() => routeur.agir()}
      // To touch its button, the reader has the whole time after the last thing that moved.
      onFini={actionDuMessage ? () => routeur.laisserPasserLeMessage() : laisserPasserCesMots}
    />
  );
}

function PremiereLecture({ routeur, demandee }: { routeur: Routeur; demandee: boolean }) {
  const voir = (versLEnvie: string) => routeur.changer((etat) => ouvrirLesEnvies(etat, { versLEnvie }));
  return (
    <FeuilleDeLaPremiereLecture
      demandee={demandee}
      onGardee={(envieId) => {
        const action = { action: MOTS_DE_LA_PREMIERE_LECTURE.voir, faire: () => voir(envieId) };
        routeur.changer((etat) =>
          rafraichir(avecLeMessage(allerA(etat, 'accueil'), MOTS_DE_LA_PREMIERE_LECTURE.gardee, action)),
        );
      }}
      onDecouvrir={(_phrase, verifiees, cle) => ouvrirLaDecouverte(routeur, { verifiees, cle })}
    />
  );
}
