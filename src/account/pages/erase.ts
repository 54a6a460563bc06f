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
import { fichiersDesBibliothequesRangees } from '../backup/set-aside';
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

/**
 * Whether the reader still sees the question. The backup file or the relay may take their time, and the phone may draw
 * the app anew meanwhile: whoever goes on with their library keeps it.
 */
type LaFeuilleEstLa = () => boolean;

const toujoursLa: LaFeuilleEstLa = () => true;

/** Never during a reading session, and never with an error thrown at the sheet that asked. */
async function effacer(laFeuilleEstLa: LaFeuilleEstLa, faire: () => Promise<Effacement>): Promise<Effacement> {
  try {
    await leFichierEnPreparation();
    if (!laFeuilleEstLa()) return refus('');
    const raison = raisonDeNePasToutEffacer();
    return raison ? refus(raison) : await faire();
  } catch {
    return refus('');
  }
}

/** All but the library's own folder and what the phone keeps there for itself. Answers how many entries resisted. */
function viderLeDossier(dossier: string): number {
  let resistent = 0;
  try {
    for (const { nom, adresse } of lister(dossier)) {
      try {
        if (nom !== 'SQLite' && !nom.startsWith('.')) supprimer(adresse);
      } catch {
        resistent += 1;
      }
    }
  } catch {
    resistent += 1;
  }
  return resistent;
}

async function viderCeTelephone(phraseSIlReste: string): Promise<Effacement> {
  const effacement = await quitterEnVidant(() => {
    const fait = effacerToutesLesDonnees();
    if (!fait.ok) return fait;
    // Before the relay hears of the sign-out: the phone may end the app meanwhile, and what is begun from then on
    // belongs to the next library.
    const resistent = viderLeDossier(DOCUMENTS) + viderLeDossier(CACHE);
    refaireLeFichier();
    return { ...fait, resistent };
  });
  if (!effacement.ok) return { ok: false, phrase: phraseSIlReste, deconnectee: true };
  await oublierLeTelephone();
  effacerLesCookies();
  await replanifier();
  return { ok: true, resistent: effacement.resistent };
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
export function viderMaBibliotheque(laFeuilleEstLa = toujoursLa): Promise<Effacement> {
  return effacer(laFeuilleEstLa, async () => {
    const vidage = viderLaBibliotheque(viderAussiLaCopieEnLigne);
    if (!vidage.ok) return refus(vidage.raison);
    // A library that was set aside may show the same photos: when one can't be read, all of them stay.
    const ranges = fichiersDesBibliothequesRangees();
    const siens = vidage.fichiers.filter(({ nom }) => !ranges?.has(nom)).map(({ uri }) => uri);
    const fichiers = siens.filter(leFichierEstLa);
    const resistent = fichiers.length - (ranges ? jeterLesPhotos(fichiers) : 0);
    refaireLeFichier();
    effacerLesCookies();
    await replanifier();
    void regarderLaSauvegarde();
    return { ok: true, resistent };
  });
}

/** Only once the account holds the whole library. What it can't be trusted with stays on the phone. */
export function seDeconnecterEtViderCeTelephone(laFeuilleEstLa = toujoursLa): Promise<Effacement> {
  return effacer(laFeuilleEstLa, async () => {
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
export const viderLAncienTelephone = (laFeuilleEstLa = toujoursLa) =>
  effacer(laFeuilleEstLa, () => viderCeTelephone(phraseDuRefusDeToutSupprimer('')));

export function supprimerMonCompteEtCeTelephone(laFeuilleEstLa = toujoursLa): Promise<Effacement> {
  return effacer(laFeuilleEstLa, async () => {
    const suppression = await supprimerMonCompte(laFeuilleEstLa);
    if (suppression.ok) {
      if (!laFeuilleEstLa()) return { ok: false, phrase: COMPTE_SUPPRIME, deconnectee: true };
      const phrase = COMPTE_PARTI_TELEPHONE_RESTE;
      return viderCeTelephone(phrase).catch(() => ({ ok: false, phrase, deconnectee: true }));
    }
    const { raison } = suppression;
    return { ok: false, phrase: phraseDuRefusDeLaSuppression(raison), deconnectee: raison === 'session' };
  });
}
