/*
 * Draws the page of each tab, of the screens that come before the tabs, and of what lies over the
 * home page and the notebook. Each page function takes the Contexte and returns a PageDessinee:
 * the content, plus flags for full screen, a hidden bar or an overlay. Data goes down as props
 * from the router state, and gestures come back as transitions given to routeur.changer, which
 * work on the state of that moment and not on the one that was drawn. PAGES_DES_ONGLETS at the end
 * is the way in, from the name of a page to its function.
 */
import { ApplicationVide } from '../../account/first-launch/ApplicationVide';
import { PremierLancement } from '../../account/first-launch/PremierLancement';
import { MOTS_DE_VIDER_LA_BIBLIOTHEQUE } from '../../account/rules/erase-words';
import {
  LIBELLES_DES_BARRES,
  LIBELLES_DES_ONGLETS,
  RETOUR_DES_ENVIES,
  RETOUR_DES_ETAGERES,
  TITRES_DES_ONGLETS_EN_PAGE,
} from '../../design/rules/page-labels';
import { Decouvrir } from '../../discovery/Decouvrir';
import { Accueil } from '../../home/Accueil';
import { NOMS_DES_RUBRIQUES } from '../../home/rules/section-wording';
import { Bibliotheque } from '../../library/my-books/Bibliotheque';
import { type FiltreDeMesLivres, PAR_AJOUT } from '../../library/rules/library-filter';
import { CARNET_AU_REPOS } from '../../notebook/rules/traces';
import { Carnet } from '../../notebook/screens/Carnet';
import { Trace } from '../../notebook/screens/Trace';
import { Naissance } from '../../people/day/Naissance';
import { Atelier } from '../../settings/inspector/Atelier';
import { Reglages } from '../../settings/Reglages';
import { Etagere } from '../../shelves/Etagere';
import { Etageres } from '../../shelves/Etageres';
import { RangerLesEtageres } from '../../shelves/RangerLesEtageres';
import { FeuilleDeLEtagere } from '../../shelves/shelf-sheets';
import { MesEnvies } from '../../shelves/wishes/MesEnvies';
import { poserLaRechercheDesEnvies } from '../../shelves/wishes/remembered-list';
import { Cartographie } from '../../statistics/Cartographie';
import { oublierLaCartographie } from '../../statistics/remembered-place';
import { acquerirLaBarre } from '../../store/app/home';
import { chargerUneTrace } from '../../store/notebook/traces';
import { ajouterDepuis, chercherUnLivreDeLIA, choisirPourLEtagere } from '../rules/add-flows';
import {
  allerA,
  avecLeMessage,
  type EtatDuRouteur,
  filtrerMesLivres,
  ouvrirLesEnvies,
  quitterLesEnvies,
  rafraichir,
  remettreMesLivres,
} from '../rules/router-state';
import { surcoucheDeLAccueil } from '../rules/screen-choice';
import { creerUneEtagere, importerUneListe } from './additions';
import {
  faconsDAjouter,
  ouvrirAuteur,
  ouvrirLaDecouverte,
  ouvrirLivre,
  ouvrirMaison,
  ouvrirMobilisation,
  ouvrirTrouverUneLecture,
} from './openings';
import type { Contexte, PageDessinee } from './page';
import { accueillirLEcart, MOTS_DES_RETRAITS, retirerLaTrace } from './removals';
import type { Routeur } from './router';

/**
 * These three name the place to go back to, for pages opened from the settings, the map or the
 * workshop; the tabs take their labels from page-labels.
 */
const RETOUR_DES_REGLAGES = 'Réglages';
const RETOUR_DE_LA_CARTOGRAPHIE = 'Cartographie';
const RETOUR_DE_L_ATELIER = 'Atelier';

/** Sets some fields as they are given. */
function poser(routeur: Routeur, champs: Partial<EtatDuRouteur>): void {
  // The fields are merged into the current state, so two calls in one gesture add up instead of
  // the second undoing the first.
  routeur.changer((etat) => ({ ...etat, ...champs }));
}

// ---------------------------------------------------------------------------
// Before the tabs
// ---------------------------------------------------------------------------

function pageDuPremierLancement({ routeur, ouvertureFinie }: Contexte): PageDessinee {
  // Finishing without an argument stores null as arrivee. Both fields change together, so no
  // screen is drawn between the end of the first launch and the arrival.
  const contenu = (
    <PremierLancement
      ouvertureFinie={ouvertureFinie}
      onFini={(arrivee = null) => poser(routeur, { arrivee, premierLancementAMontrer: false })}
    />
  );
  return { contenu, pleinEcran: true };
}

function pageDeLApplicationVide({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  const contenu = (
    <ApplicationVide
      {...faconsDAjouter(routeur, 'vide', cameraRefusee)}
      arrivee={etat.arrivee}
      onArriveeVue={() => poser(routeur, { arrivee: null })}
      onImporterUneListe={() => {
        // The starting point 'vide' is recorded before the import begins, so the import already
        // finds it in the state.
        routeur.changer((actuel) => ajouterDepuis(actuel, 'vide'));
        return importerUneListe(routeur);
      }}
      onPasser={() => {
        // Done before the router changes, because changer tells its subscribers at once and they
        // may redraw straight away.
        acquerirLaBarre();
        // premiereLectureDemandee is laid over the state that allerA and rafraichir return, so
        // neither of them can reset it.
        routeur.changer((actuel) => ({
          ...rafraichir(allerA(actuel, 'bibliotheque')),
          premiereLectureDemandee: true,
        }));
      }}
    />
  );
  return { contenu, pleinEcran: true };
}

// ---------------------------------------------------------------------------
// The library and the wishes
// ---------------------------------------------------------------------------

function pageDeMesLivres({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  // Makes one handler per filter field: filtrer('tri') returns a function that takes the new value
  // and passes { tri: value } to filtrerMesLivres. The type parameter ties the value to its field,
  // so a wrong pairing doesn't compile. A change of 'mode' is also written to the settings, which
  // the router does when it sees the new state.
  const filtrer =
    <Champ extends keyof FiltreDeMesLivres>(champ: Champ) =>
    (valeur: FiltreDeMesLivres[Champ]) =>
      routeur.changer((actuel) => filtrerMesLivres(actuel, { [champ]: valeur }));
  const voirLesEnvies = () => routeur.changer((actuel) => ouvrirLesEnvies(actuel, { depuisLivres: true }));
  const contenu = (
    <Bibliotheque
      {...etat.mesLivres}
      onRecherche={filtrer('recherche')}
      onChercheOuverte={filtrer('chercheOuverte')}
      onStatut={filtrer('statut')}
      onGenre={filtrer('genre')}
      onDecennie={filtrer('decennie')}
      onChezMoi={filtrer('chezMoi')}
      onTri={filtrer('tri')}
      onSens={filtrer('sens')}
      onMode={filtrer('mode')}
      onFiltreDeLaCartographie={filtrer('filtreDeLaCartographie')}
      remonter={etat.remonter}
      {...faconsDAjouter(routeur, null, cameraRefusee)}
      onOuvrirLivre={(id) => ouvrirLivre(routeur, id)}
      onOuvrirAuteur={(id) => ouvrirAuteur(routeur, id)}
      onVoirEnvies={voirLesEnvies}
      onVoirLesEnviesTrouvees={(texte) => {
        // The search text lives outside the router, so it is set before the wishes open, ready for
        // the list when it is drawn.
        poserLaRechercheDesEnvies(texte);
        // Marks the text as set from here. When this flag falls back to false, the router empties
        // the remembered search, so it doesn't linger for a later visit.
        poser(routeur, { rechercheDesEnviesPosee: true });
        voirLesEnvies();
      }}
      onRetourCartographie={() =>
        routeur.changer((actuel) => ({ ...allerA(actuel, 'accueil'), cartographieOuverte: true }))
      }
    />
  );
  return { contenu };
}

function pageDesEnvies({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  // The wishes lie over a tab, so the return label is that of the tab in etat.onglet. The 'envies'
  // given to faconsDAjouter tells the ways of adding where they were started. envieAMontrer serves
  // once: the list reports that it has shown the wish and the field goes back to null.
  const contenu = (
    <MesEnvies
      libelleRetour={LIBELLES_DES_ONGLETS[etat.onglet]}
      onRetour={() => routeur.changer(quitterLesEnvies)}
      onOuvrirEnvie={(id) => ouvrirLivre(routeur, id, RETOUR_DES_ENVIES)}
      onTrouverUneLecture={(depart) => ouvrirTrouverUneLecture(routeur, depart, RETOUR_DES_ENVIES)}
      rafraichissement={etat.rafraichissement}
      ajoutOuvert={etat.ajoutOuvert}
      onAjoutOuvert={(ajoutOuvert) => poser(routeur, { ajoutOuvert })}
      {...faconsDAjouter(routeur, 'envies', cameraRefusee)}
      envieAMontrer={etat.envieAMontrer}
      onEnvieMontree={() => poser(routeur, { envieAMontrer: null })}
      onSelection={(selectionDesEnvies) => poser(routeur, { selectionDesEnvies })}
      onMessage={(texte, action) => routeur.changer((actuel) => avecLeMessage(actuel, texte, action))}
      onRafraichir={() => routeur.changer(rafraichir)}
    />
  );
  // The test is for null and not for an empty selection: the bar stays hidden for as long as
  // selection mode is on, even with nothing chosen yet.
  return { contenu, sansBarre: etat.selectionDesEnvies !== null };
}

// ---------------------------------------------------------------------------
// The shelves
// ---------------------------------------------------------------------------

function pageDesEtageres({ routeur, etat }: Contexte): PageDessinee {
  // Opening a shelf sets its id and the book to go to in one change. Without a book, versLeLivre
  // becomes null, which also clears a target left by an earlier opening. The sheet for a new shelf
  // is drawn beside the list and shown by its own flag.
  const contenu = (
    <>
      <Etageres
        rafraichissement={etat.rafraichissement}
        remontee={etat.remontee}
        onOuvrirEtagere={(etagereId, livreId) => poser(routeur, { etagereId, versLeLivre: livreId ?? null })}
        onOuvrirLivre={(id, champs) => ouvrirLivre(routeur, id, RETOUR_DES_ETAGERES, champs)}
        onNouvelle={() => poser(routeur, { nouvelleEtagereOuverte: true })}
        onRanger={() => poser(routeur, { rangementDesEtageres: true })}
      />
      <FeuilleDeLEtagere
        visible={etat.nouvelleEtagereOuverte}
        onAnnuler={() => poser(routeur, { nouvelleEtagereOuverte: false })}
        onValider={(etagere) => creerUneEtagere(routeur, etagere)}
      />
    </>
  );
  return { contenu };
}

function pageDeLEtagere({ routeur, etat }: Contexte): PageDessinee {
  // The assertion relies on this page being chosen only while a shelf is open; with a null id
  // there would be nothing to load.
  const etagereId = etat.etagereId!;
  // The key makes React mount a new component for another shelf, so no local state passes from one
  // to the next. versLeLivre is cleared on arrival, so a later redraw doesn't aim at the book
  // again. After a deletion, closing the page, the message and the refresh share one change; this
  // message has no undo button.
  const contenu = (
    <Etagere
      key={etagereId}
      etagereId={etagereId}
      rafraichissement={etat.rafraichissement}
      versLeLivre={etat.versLeLivre}
      onArriveAuLivre={() => poser(routeur, { versLeLivre: null })}
      onRetour={() => poser(routeur, { etagereId: null })}
      onOuvrirLivre={(id, retour) => ouvrirLivre(routeur, id, retour)}
      onAjouterDesLivres={() => routeur.changer((actuel) => choisirPourLEtagere(actuel, etagereId))}
      onMessage={(texte, action) => routeur.changer((actuel) => avecLeMessage(actuel, texte, action))}
      onSupprimee={() =>
        routeur.changer((actuel) =>
          rafraichir(avecLeMessage({ ...actuel, etagereId: null }, MOTS_DES_RETRAITS.etagere)),
        )
      }
    />
  );
  return { contenu };
}

function pageDuRangement({ routeur }: Contexte): PageDessinee {
  // Refreshes as it closes, because the list of shelves underneath has to pick up the new
  // arrangement.
  const terminer = () => routeur.changer((etat) => rafraichir({ ...etat, rangementDesEtageres: false }));
  return { contenu: <RangerLesEtageres onTermine={terminer} />, pleinEcran: true };
}

// ---------------------------------------------------------------------------
// The notebook
// ---------------------------------------------------------------------------

function pageDuCarnet({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  // The open trace, or null. The notebook is still drawn as the content and the trace is returned
  // apart as dessus, so closing it leads back to the same notebook.
  const dessus = traceSurLeCarnet(routeur);
  // A new affichage is saved as a setting by the router, which compares the states before and
  // after. traceAEcrire and traceAModifier are requests that serve once: the notebook reports that
  // it has taken them up, and they return to null. The search in the library sets its filter and
  // changes tab in a single transition, so the library appears already filtered.
  const contenu = (
    <Carnet
      etat={etat.etatDuCarnet}
      onEtat={(etatDuCarnet) => poser(routeur, { etatDuCarnet })}
      affichage={etat.affichageDuCarnet}
      onAffichage={(affichageDuCarnet) => poser(routeur, { affichageDuCarnet })}
      rafraichissement={etat.rafraichissement}
      {...faconsDAjouter(routeur, 'carnet', cameraRefusee)}
      traceAEcrire={etat.traceAEcrire}
      onTraceOuverte={() => poser(routeur, { traceAEcrire: null })}
      traceAModifier={etat.traceAModifierAuCarnet}
      onTraceModifiee={() => poser(routeur, { traceAModifierAuCarnet: null })}
      onOuvrirTrace={(traceDuCarnet) => poser(routeur, { traceDuCarnet })}
      onOuvrirLivre={(id) => ouvrirLivre(routeur, id, TITRES_DES_ONGLETS_EN_PAGE.carnet, { surLeCarnet: true })}
      onChercherDansMesLivres={(recherche) =>
        routeur.changer((actuel) =>
          allerA(filtrerMesLivres(actuel, { recherche, chercheOuverte: true }), 'bibliotheque'),
        )
      }
      onMessage={(texte) => routeur.changer((actuel) => avecLeMessage(actuel, texte))}
    />
  );
  // Follows what was really drawn, not the id in the state: if the trace is no longer in the
  // store, dessus is null and the notebook keeps its bar.
  const couverte = dessus !== null;
  return { contenu, sansBarre: couverte, dessus, couverte };
}

function traceSurLeCarnet(routeur: Routeur) {
  const id = routeur.etat().traceDuCarnet;
  // A null id skips the store; an id without a row also gives no overlay.
  const entree = id === null ? null : chargerUneTrace(id);
  if (!entree) return null;
  // Both ways to the book share the return label and differ only in whether its page opens on the
  // notebook.
  const ouvrirSonLivre = (surLeCarnet: boolean) =>
    ouvrirLivre(routeur, entree.livreId, LIBELLES_DES_BARRES.trace, { surLeCarnet });
  // Editing closes the trace and passes its id to the notebook in one change, as the editing
  // happens there. Removal needs no closing here, since retirerLaTrace clears traceDuCarnet itself
  // once the store has agreed.
  return (
    <Trace
      entree={entree}
      retour={LIBELLES_DES_ONGLETS.carnet}
      avecMenu
      onRetour={() => poser(routeur, { traceDuCarnet: null })}
      onOuvrirLivre={() => ouvrirSonLivre(false)}
      onVoirLesTraces={() => ouvrirSonLivre(true)}
      onModifier={() => poser(routeur, { traceDuCarnet: null, traceAModifierAuCarnet: entree.id })}
      onRetirer={() => retirerLaTrace(routeur, entree.id)}
    />
  );
}

// ---------------------------------------------------------------------------
// The home page, and what lies over it
// ---------------------------------------------------------------------------

const STATUT_DU_LIEU: ReadonlyMap<string, string> = new Map([
  ['aLire', 'À lire'],
  ['enCours', 'En cours'],
]);

/**
 * Turns a place named by the home page into a state. 'envies' opens the wishes; 'enCours' goes to
 * the library with statut set to ['En cours']; a name absent from the map goes to the library and
 * sets no filter.
 */
function allerAuLieu(etat: EtatDuRouteur, lieu: string): EtatDuRouteur {
  if (lieu === 'envies') return ouvrirLesEnvies(etat);
  const statut = STATUT_DU_LIEU.get(lieu);
  const arrive = allerA(etat, 'bibliotheque');
  return statut ? filtrerMesLivres(arrive, { statut: [statut] }) : arrive;
}

function pageDeLAccueil(contexte: Contexte): PageDessinee {
  const { routeur, etat, cameraRefusee } = contexte;
  const dessus = dessusDeLAccueil(contexte);
  // New books are shown by going to the library first and then applying PAR_AJOUT, so the filter
  // is laid over the state that the change of tab returns. ajoutDuPremierLivre starts from 'vide',
  // like the page of the empty application.
  const contenu = (
    <Accueil
      onOuvrirMesEnvies={(avecAjout) => routeur.changer((actuel) => ouvrirLesEnvies(actuel, { avecAjout }))}
      onOuvrirLivre={(id, champs) => ouvrirLivre(routeur, id, LIBELLES_DES_ONGLETS.accueil, champs)}
      onOuvrirMobilisation={() => ouvrirMobilisation(routeur)}
      onOuvrirReglages={() => poser(routeur, { reglagesOuverts: true })}
      onVoirLesNouveaux={() => routeur.changer((actuel) => filtrerMesLivres(allerA(actuel, 'bibliotheque'), PAR_AJOUT))}
      onOuvrirCartographie={(page) => {
        // The place remembered in the map is dropped before it opens, so that it starts at the
        // page asked for and not where it was last left.
        oublierLaCartographie(page);
        // The flag is set to false on purpose: closing the map leaves it as it was, and a true
        // from an earlier visit would label the return 'Réglages'.
        poser(routeur, { cartographieOuverte: true, cartographieDepuisLesReglages: false });
      }}
      onChange={() => routeur.changer(rafraichir)}
      onAllerA={(lieu) => routeur.changer((actuel) => allerAuLieu(actuel, lieu))}
      jetonDOnglet={etat.jetonDOnglet}
      ecranDeSeance={etat.ecranDeSeance}
      onEcranDeSeance={(ecranDeSeance) => poser(routeur, { ecranDeSeance })}
      onTerminer={(id) => ouvrirLivre(routeur, id, LIBELLES_DES_ONGLETS.accueil, { finDeLecture: true })}
      onOuvrirDecouverte={() => poser(routeur, { naissanceOuverte: true })}
      onOuvrirDecouvrir={(decouverteOuverte) => poser(routeur, { decouverteOuverte })}
      onOuvrirDecouverteSansLivre={(decouverte) => ouvrirLaDecouverte(routeur, decouverte)}
      onTrouverUneLecture={(depart) => ouvrirTrouverUneLecture(routeur, depart)}
      ajoutDuPremierLivre={faconsDAjouter(routeur, 'vide', cameraRefusee)}
    />
  );
  const couverte = dessus !== null;
  // The session screen hides the bar without being an overlay, so couverte stays false for it.
  return { contenu, sansBarre: couverte || etat.ecranDeSeance, dessus, couverte };
}

function dessusDeLAccueil(contexte: Contexte) {
  // Several flags can be true at once: opening the map from the settings leaves reglagesOuverts
  // set. surcoucheDeLAccueil picks the one to draw, and closing the map then uncovers the settings
  // again.
  switch (surcoucheDeLAccueil(contexte.etat)) {
    case 'naissance':
      return laNaissance(contexte);
    case 'decouverte':
      return laDecouverte(contexte);
    case 'cartographie':
      return laCartographie(contexte);
    case 'reglages':
      return lesReglages(contexte);
    default:
      return null;
  }
}

function laNaissance({ routeur }: Contexte) {
  return (
    <Naissance
      retour={LIBELLES_DES_ONGLETS.accueil}
      onRetour={() => poser(routeur, { naissanceOuverte: false })}
      onOuvrirLivre={(id) => ouvrirLivre(routeur, id, NOMS_DES_RUBRIQUES.auFil)}
      onOuvrirAuteur={(id) => ouvrirAuteur(routeur, id, NOMS_DES_RUBRIQUES.auFil)}
    />
  );
}

function laDecouverte({ routeur, etat }: Contexte) {
  // The key remounts the page for another suggestion, so nothing of the previous book stays in it.
  // The assertion on cle holds because this page is meant to be drawn only while decouverteOuverte
  // has a value.
  return (
    <Decouvrir
      key={etat.decouverteOuverte}
      cle={etat.decouverteOuverte!}
      retour={LIBELLES_DES_ONGLETS.accueil}
      onRetour={() => poser(routeur, { decouverteOuverte: null })}
      onEcarte={(ecart) => {
        // The page is closed first, then accueillirLEcart opens the day's next book if there is
        // one and posts the message with its undo.
        poser(routeur, { decouverteOuverte: null });
        accueillirLEcart(routeur, ecart);
      }}
      onOuvrirEnvie={(versLEnvie) => routeur.changer((actuel) => ouvrirLesEnvies(actuel, { versLEnvie }))}
      onChercherUnLivre={(titre) => routeur.changer((actuel) => chercherUnLivreDeLIA(actuel, titre))}
    />
  );
}

function laCartographie({ routeur, etat, cameraRefusee }: Contexte) {
  // An undefined libelleRetour leaves the choice of label to the map itself. Going to the notebook
  // puts it back at rest and sorted by date, so no earlier search hides anything; the router saves
  // that display if it differs. For a filter the order counts: change tab, reset the library, then
  // set the filter, or the reset would wipe it.
  return (
    <Cartographie
      onRetour={() => poser(routeur, { cartographieOuverte: false })}
      libelleRetour={etat.cartographieDepuisLesReglages ? RETOUR_DES_REGLAGES : undefined}
      onOuvrirLeCarnet={() =>
        routeur.changer((actuel) => ({
          ...allerA(actuel, 'carnet'),
          etatDuCarnet: CARNET_AU_REPOS,
          affichageDuCarnet: 'date',
        }))
      }
      onOuvrirLivre={(id) => ouvrirLivre(routeur, id, RETOUR_DE_LA_CARTOGRAPHIE)}
      onFiltrer={(filtreDeLaCartographie) =>
        routeur.changer((actuel) =>
          filtrerMesLivres(remettreMesLivres(allerA(actuel, 'bibliotheque')), { filtreDeLaCartographie }),
        )
      }
      ajoutDuPremierLivre={faconsDAjouter(routeur, 'vide', cameraRefusee)}
    />
  );
}

function lesReglages({ routeur, etat, onRecommencer }: Contexte) {
  // reglagesSurToi chooses the first page and is cleared on return, so the next opening starts at
  // 'reglages' again.
  return (
    <Reglages
      pageDeDepart={etat.reglagesSurToi ? 'toi' : 'reglages'}
      onRetour={() => poser(routeur, { reglagesOuverts: false, reglagesSurToi: false })}
      onOuvrirAtelier={() => poser(routeur, { atelierOuvert: true })}
      onOuvrirCartographie={() => {
        // Called without a page here, unlike from the home page, so the map opens at its own
        // starting point.
        oublierLaCartographie();
        poser(routeur, { cartographieOuverte: true, cartographieDepuisLesReglages: true });
      }}
      onChange={() => routeur.changer(rafraichir)}
      onImporterUneListe={() => importerUneListe(routeur)}
      onToutEstEfface={() => {
        // The state already asks for the first launch when onRecommencer is called.
        routeur.changer((actuel) => rafraichir({ ...allerA(actuel, 'accueil'), premierLancementAMontrer: true }));
        onRecommencer();
      }}
      onBibliothequeVidee={() =>
        routeur.changer((actuel) => {
          // The open shelf is closed and the library filters are reset, so the reader lands on a
          // plain, empty library and not on a view of what was erased. The message comes after
          // those steps.
          const arrive = remettreMesLivres({ ...allerA(actuel, 'bibliotheque'), etagereId: null });
          return rafraichir(avecLeMessage(arrive, MOTS_DE_VIDER_LA_BIBLIOTHEQUE.videe));
        })
      }
    />
  );
}

function pageDeLAtelier({ routeur }: Contexte): PageDessinee {
  // Seeing the first launch again sets its flag and returns to the home page; unlike the full
  // erase in the settings, it neither refreshes nor calls onRecommencer.
  const contenu = (
    <Atelier
      retour={RETOUR_DES_REGLAGES}
      onRetour={() => poser(routeur, { atelierOuvert: false })}
      onOuvrirMaison={(id) => ouvrirMaison(routeur, id, RETOUR_DE_L_ATELIER)}
      onRevoirLePremierLancement={() =>
        routeur.changer((etat) => ({ ...allerA(etat, 'accueil'), premierLancementAMontrer: true }))
      }
    />
  );
  return { contenu, pleinEcran: true };
}

/**
 * Each key names a page and each value has the same shape, from Contexte to PageDessinee, so a
 * caller can look one up and call it without knowing which it is. A new page has to be entered
 * here to be reachable this way, and as const keeps the exact keys for type checking.
 */
export const PAGES_DES_ONGLETS = {
  premierLancement: pageDuPremierLancement,
  applicationVide: pageDeLApplicationVide,
  accueil: pageDeLAccueil,
  bibliotheque: pageDeMesLivres,
  envies: pageDesEnvies,
  etageres: pageDesEtageres,
  etagere: pageDeLEtagere,
  rangementDesEtageres: pageDuRangement,
  carnet: pageDuCarnet,
  atelier: pageDeLAtelier,
} as const;
