import { oublierLeTelephone } from '../../online/relay/session';
import { CACHE, DOCUMENTS, lister, supprimer } from '../../phone/data/files';
import { effacerLesCookies } from '../../phone/online/cookies';
import { replanifier } from '../../sessions/reminder-planner';
import { effacerToutesLesDonnees, raisonDeNePasToutEffacer, viderLaBibliotheque } from '../../store/backup/emptying';
import { changementsEnAttente } from '../../store/backup/journal';
import { refaireLeFichier } from '../../store/database/erased-text';
import { jeterLesPhotos, leFichierEstLa } from '../../store/files/photos-and-sounds';
import { leFichierEnPreparation, partagerUneSauvegarde } from '../backup/backup-files';
import {
  etatDeLaCopieEnLigne,
  quitterEnVidant,
  regarderLaSauvegarde,
  seDeconnecterDeCeTelephone,
  supprimerMonCompte,
  unAutreTelephoneSuitLeCompte,
  viderAussiLaCopieEnLigne,
} from '../backup/engine';
import { fichiersSeulementIci } from '../backup/online-files';
import { MOTS_DU_FICHIER, phraseDesFichiersPasJoints } from '../rules/backup/file-words';
import {
  COMPTE_PARTI_TELEPHONE_RESTE,
  COMPTE_SUPPRIME,
  DECONNECTEE_PAR_L_AUTRE,
  DECONNECTEE_SANS_COPIE,
  DECONNECTEE_TELEPHONE_RESTE,
  DECONNEXION_REFUSEE,
  DECONNEXION_SANS_REPONSE,
  MOTS_DE_LA_SUPPRESSION,
  phraseDuRefusDeLaSuppression,
  phraseDuRefusDeToutSupprimer,
} from '../rules/erase-words';

export type Effacement =
  | {
      ok: true;
      /** Files that could not be deleted. */
      resistent: number;
    }
  | {
      ok: false;
      phrase: string;
      /** The phone is signed out all the same. */
      deconnectee?: boolean;
    };

const refus = (raison: string): Effacement => ({ ok: false, phrase: phraseDuRefusDeToutSupprimer(raison) });

/** Never during a reading session, and never with an error thrown at the sheet that asked. */
async function effacer(faire: () => Promise<Effacement>): Promise<Effacement> {
  try {
    await leFichierEnPreparation();
    const raison = raisonDeNePasToutEffacer();
    return raison ? refus(raison) : await faire();
  } catch {
    return refus('');
  }
}

/** All but the library's own folder and what the phone keeps there for itself; null when it can't be listed. */
function contenuDuDossier(dossier: string): string[] | null {
  try {
    return lister(dossier)
      .filter(({ nom }) => nom !== 'SQLite' && !nom.startsWith('.'))
      .map(({ adresse }) => adresse);
  } catch {
    return null;
  }
}

function resiste(adresse: string): boolean {
  try {
    supprimer(adresse);
    return false;
  } catch {
    return true;
  }
}

async function viderCeTelephone(phraseSIlReste: string): Promise<Effacement> {
  const effacement = await quitterEnVidant(() => {
    const fait = effacerToutesLesDonnees();
    // Listed as the rows go: what is begun while the relay hears of the sign-out belongs to the next library.
    return fait.ok ? { ...fait, dossiers: [DOCUMENTS, CACHE].map(contenuDuDossier) } : fait;
  });
  if (!effacement.ok) return { ok: false, phrase: phraseSIlReste, deconnectee: true };
  await oublierLeTelephone();
  const resistent = effacement.dossiers.map((contenu) => contenu?.filter(resiste).length ?? 1);
  refaireLeFichier();
  effacerLesCookies();
  await replanifier();
  return { ok: true, resistent: resistent.reduce((somme, combien) => somme + combien, 0) };
}

/** For whoever wants to take the library away before it goes. */
export async function exporterDAbord(dire: (message: string) => void): Promise<void> {
  dire(MOTS_DE_LA_SUPPRESSION.preparationDuFichier);
  const bilan = await partagerUneSauvegarde();
  dire(
    bilan.reussi
      ? `${MOTS_DE_LA_SUPPRESSION.fichierPret} ${phraseDesFichiersPasJoints(bilan.pasJoints)}`.trim()
      : `${MOTS_DU_FICHIER.rienDeSauvegarde} ${bilan.message}`,
  );
}

/** The profile, the settings and the account stay. An online backup is emptied in its turn. */
export function viderMaBibliotheque(): Promise<Effacement> {
  return effacer(async () => {
    const vidage = viderLaBibliotheque(viderAussiLaCopieEnLigne);
    if (!vidage.ok) return refus(vidage.raison);
    const fichiers = vidage.fichiers.map(({ uri }) => uri).filter(leFichierEstLa);
    const resistent = fichiers.length - jeterLesPhotos(fichiers);
    refaireLeFichier();
    effacerLesCookies();
    await replanifier();
    void regarderLaSauvegarde();
    return { ok: true, resistent };
  });
}

/**
 * Only once the account holds the whole library. What it can't be trusted with stays on the phone. `laFeuilleEstLa`:
 * the relay may take its time, and whoever no longer sees the question goes on with their library.
 */
export function seDeconnecterEtViderCeTelephone(laFeuilleEstLa = () => true): Promise<Effacement> {
  return effacer(async () => {
    const sacrifies = new Set(fichiersSeulementIci());
    switch (await etatDeLaCopieEnLigne()) {
      case 'entiere':
        return laFeuilleEstLa() && fichiersSeulementIci().every((nom) => sacrifies.has(nom))
          ? viderCeTelephone(DECONNECTEE_TELEPHONE_RESTE)
          : { ok: false, phrase: DECONNEXION_REFUSEE };
      case 'pas-encore':
        return { ok: false, phrase: changementsEnAttente() > 0 ? DECONNEXION_REFUSEE : DECONNEXION_SANS_REPONSE };
      case 'incomplete': {
        const releve = unAutreTelephoneSuitLeCompte();
        if (!releve) await seDeconnecterDeCeTelephone();
        return { ok: false, phrase: releve ? DECONNECTEE_PAR_L_AUTRE : DECONNECTEE_SANS_COPIE, deconnectee: true };
      }
    }
  });
}

/** Another phone goes on with the account: its online copy stays as it is. */
export const viderLAncienTelephone = () => effacer(() => viderCeTelephone(phraseDuRefusDeToutSupprimer('')));

/** Whoever no longer sees the question may have added to their library since: it stays, without the account. */
export function supprimerMonCompteEtCeTelephone(laFeuilleEstLa = () => true): Promise<Effacement> {
  return effacer(async () => {
    const suppression = await supprimerMonCompte();
    if (suppression.ok) {
      return laFeuilleEstLa()
        ? viderCeTelephone(COMPTE_PARTI_TELEPHONE_RESTE)
        : { ok: false, phrase: COMPTE_SUPPRIME, deconnectee: true };
    }
    const { raison } = suppression;
    return { ok: false, phrase: phraseDuRefusDeLaSuppression(raison), deconnectee: raison === 'session' };
  });
}
