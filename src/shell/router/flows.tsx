import { Bilan } from '../../adding/batch/Bilan';
import { Completion } from '../../adding/form/Completion';
import { Photographier } from '../../adding/photos/Photographier';
import { Scanner } from '../../adding/scanner/Scanner';
import { Saisie } from '../../adding/search/Saisie';
import { ChoisirLesLivres } from '../../shelves/ChoisirLesLivres';
import { tenter } from '../../store/app/attempt';
import { garderLeModeDeLaPhoto, leModeDeLaPhoto } from '../../store/app/settings';
import { ceQueJAiDeCeCode, ceQueJAiDuLivre } from '../../store/books/adding';
import { chargerEtagere } from '../../store/shelves/shelves';
import { envieDejaLa } from '../../store/wishes/wishes';
import {
  chercherUneLigne,
  creerDepuisLeTexte,
  fermerLAjout,
  ouvrirLaPhoto,
  ouvrirLaSaisie,
  ouvrirUneCreation,
  photographierLEtagere,
  quitterLaPhotoDeLEtagere,
  quitterLeChoix,
  saisirUneLigne,
  voirLeBilanDeLEtagere,
  voirLeBilanDesPhotos,
} from '../rules/add-flows';
import { accueillirLeBilan } from '../rules/landing';
import {
  accueillirLAjout,
  accueillirLeLivreConnu,
  ajouterDuCatalogue,
  ajouterUneEdition,
  finirLeBilanDeLEtagere,
  finirLeBilanDesPhotos,
  poserLesLivresChoisis,
  trouverChezMoi,
} from './additions';
import { faconsDAjouter } from './openings';
import type { Contexte, PageDessinee } from './page';

const TITRE_DE_L_IMPORT = 'Les livres importés';

function pageDuScanner({ routeur, etat }: Contexte): PageDessinee {
  const contenu = (
    <Scanner
      rangementDeDepart={etat.ajoutDepuisLesEnvies ? 'envies' : null}
      chercherChezMoi={ceQueJAiDeCeCode}
      dansMesEnvies={envieDejaLa}
      onRetour={() => routeur.changer(fermerLAjout)}
      onChercher={() => routeur.changer((actuel) => ouvrirLaSaisie(actuel))}
      onAjouter={(fiche, statut, champs) => ajouterDuCatalogue(routeur, 'scan', fiche, statut, champs)}
      onAjouterEdition={(livreId, fiche) => ajouterUneEdition(routeur, livreId, fiche)}
      onOuvrir={(livreId) => accueillirLeLivreConnu(routeur, livreId)}
      onTerminer={(reponse) => routeur.changer((actuel) => ouvrirUneCreation(actuel, { isbn: reponse?.isbn ?? '' }))}
      onRafale={(lues) => routeur.changer((actuel) => ({ ...fermerLAjout(actuel), lues }))}
    />
  );
  return { contenu, pleinEcran: true };
}

function pageDeLaPhoto({ routeur, etat }: Contexte): PageDessinee {
  const contenu = (
    <Photographier
      pile={routeur.piles().livres}
      modeDeDepart={leModeDeLaPhoto()}
      onChangerDeMode={(mode) => tenter(() => garderLeModeDeLaPhoto(mode))}
      retourAuBilan={etat.bilanDesPhotosOuvert}
      onRetour={() => routeur.changer(fermerLAjout)}
      onVoirLesLivres={() => routeur.changer(voirLeBilanDesPhotos)}
      onChercher={() => routeur.changer((actuel) => ouvrirLaSaisie(actuel))}
      onLu={({ texte, repli = '', vignette, edition, rienLu }) => {
        const luSurLaPhoto = rienLu ? { rienLu } : { vignette, ...edition };
        routeur.changer((actuel) => ouvrirLaSaisie(actuel, { texte, repli, luSurLaPhoto }));
      }}
    />
  );
  return { contenu, pleinEcran: true };
}

function pageDeLaSaisie({ routeur, etat }: Contexte): PageDessinee {
  const depart = etat.departDeLaSaisie;
  const vientDUnePhoto = depart !== null && !depart.depuisLIA && !etat.ligneCherchee;
  const { surLeTelephone, parties } = routeur.piles().livres;
  const contenu = (
    <Saisie
      rangementDeDepart={etat.ajoutDepuisLesEnvies ? 'envies' : null}
      texteDeDepart={depart?.texte}
      texteDeRepli={depart?.repli}
      luSurLaPhoto={depart?.luSurLaPhoto}
      photoRestee={etat.ligneCherchee !== null && surLeTelephone && parties === 0}
      onReprendre={vientDUnePhoto ? () => routeur.changer(ouvrirLaPhoto) : undefined}
      ceQueJAi={ceQueJAiDuLivre}
      dansMesEnvies={envieDejaLa}
      trouverChezMoi={trouverChezMoi}
      onAnnuler={() => routeur.changer(fermerLAjout)}
      onAjouter={(fiche, statut, champs) => ajouterDuCatalogue(routeur, 'saisie', fiche, statut, champs)}
      onAjouterEdition={(livreId, fiche) => ajouterUneEdition(routeur, livreId, fiche)}
      onCreer={(texte) => routeur.changer((actuel) => creerDepuisLeTexte(actuel, texte))}
      onOuvrir={(livreId) => accueillirLeLivreConnu(routeur, livreId)}
    />
  );
  return { contenu, pleinEcran: true };
}

function pageDeLaCompletion({ routeur, etat }: Contexte): PageDessinee {
  const { propose, provenance } = etat.completionDemandee!;
  const contenu = (
    <Completion
      propose={propose}
      provenance={provenance}
      onAnnuler={() => routeur.changer(fermerLAjout)}
      onAjoute={(id, ajout) => accueillirLAjout(routeur, id, ajout)}
      onOuvrir={(livreId) => accueillirLeLivreConnu(routeur, livreId)}
    />
  );
  return { contenu, pleinEcran: true };
}

// ---------------------------------------------------------------------------
// Reviews
// ---------------------------------------------------------------------------

function pageDeLaRafale({ routeur, etat }: Contexte): PageDessinee {
  const contenu = (
    <Bilan
      key="rafale"
      lues={etat.lues!}
      onFini={(totaux, message) =>
        routeur.changer((actuel) => accueillirLeBilan({ ...actuel, lues: null }, totaux, message))
      }
    />
  );
  return { contenu, pleinEcran: true };
}

function pageDeLaListe({ routeur, etat }: Contexte): PageDessinee {
  const contenu = (
    <Bilan
      key="liste"
      {...etat.listeImportee!}
      titre={TITRE_DE_L_IMPORT}
      onFini={(totaux, message) =>
        routeur.changer((actuel) => accueillirLeBilan({ ...actuel, listeImportee: null }, totaux, message))
      }
    />
  );
  return { contenu, pleinEcran: true };
}

function pageDuBilanDesPhotos({ routeur }: Contexte): PageDessinee {
  const contenu = (
    <Bilan
      key="photos"
      pile={routeur.piles().livres}
      onFini={(totaux, message) => finirLeBilanDesPhotos(routeur, totaux, message)}
      onReprendre={() => routeur.changer(ouvrirLaPhoto)}
      onChercher={(cle, texte, repli) => routeur.changer((actuel) => chercherUneLigne(actuel, cle, texte, repli))}
      onSaisirALaMain={() => routeur.changer(saisirUneLigne)}
    />
  );
  return { contenu, pleinEcran: true };
}

// ---------------------------------------------------------------------------
// The books of a shelf
// ---------------------------------------------------------------------------

function pageDuChoix({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  const { etagereId } = etat.choixPourLEtagere!;
  const etagere = chargerEtagere(etagereId);
  const { onScanner, onPhotographier, onSaisir, onSaisirALaMain } = faconsDAjouter(routeur, 'choix', cameraRefusee);
  const ajouts: ReadonlyMap<string, () => void> = new Map([
    ['Scanner', onScanner],
    ['Photo', onPhotographier],
    ['Saisir', onSaisir],
  ]);
  const contenu = (
    <ChoisirLesLivres
      nom={etagere?.nom ?? ''}
      dejaRanges={etagere?.livres.map(({ id }) => id) ?? []}
      tri={etat.mesLivres.tri}
      sens={etat.mesLivres.sens}
      cameraRefusee={cameraRefusee}
      onRanger={(livreIds) => poserLesLivresChoisis(routeur, etagereId, livreIds)}
      onAnnuler={() => routeur.changer(quitterLeChoix)}
      onAjouter={(sorte) => {
        const ajouter = ajouts.get(sorte);
        if (ajouter) ajouter();
        else console.warn(`La feuille d'ajout a rendu « ${sorte} », qui ne mène nulle part.`);
      }}
      onSaisirALaMain={onSaisirALaMain}
      onPhotographier={() => {
        routeur.piles().etagere.vider();
        routeur.changer((actuel) => photographierLEtagere(actuel, etagereId));
      }}
    />
  );
  return { contenu, pleinEcran: true };
}

function pageDeLaPhotoDeLEtagere({ routeur, etat }: Contexte): PageDessinee {
  const { etagereId } = etat.photoDeLEtagere!;
  const nom = chargerEtagere(etagereId)?.nom ?? '';
  const revenirAuChoix = () => {
    routeur.piles().etagere.vider();
    routeur.changer((actuel) => quitterLaPhotoDeLEtagere(actuel, { versLeChoix: true }));
  };
  const contenu = etat.appareilDeLEtagere ? (
    <Photographier
      etagere={{ nom }}
      pile={routeur.piles().etagere}
      modeDeDepart="plusieurs"
      retourAuBilan={etat.retourAuBilanDeLEtagere}
      onVoirLesLivres={() => routeur.changer(voirLeBilanDeLEtagere)}
      onRetour={revenirAuChoix}
      onChercher={revenirAuChoix}
    />
  ) : (
    <Bilan
      pile={routeur.piles().etagere}
      etagere={{ id: etagereId, nom }}
      onReprendre={() => routeur.changer((actuel) => ({ ...actuel, appareilDeLEtagere: true }))}
      onFini={(totaux, message) => finirLeBilanDeLEtagere(routeur, totaux, message)}
    />
  );
  return { contenu, pleinEcran: true };
}

/** Each fills the screen until it is done, whatever tab it was opened from. */
export const PAGES_D_AJOUT = {
  scanner: pageDuScanner,
  photo: pageDeLaPhoto,
  saisie: pageDeLaSaisie,
  completion: pageDeLaCompletion,
  rafale: pageDeLaRafale,
  listeImportee: pageDeLaListe,
  bilanDesPhotos: pageDuBilanDesPhotos,
  choixPourLEtagere: pageDuChoix,
  photoDeLEtagere: pageDeLaPhotoDeLEtagere,
} as const;
