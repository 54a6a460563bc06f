import { useEffect, useState } from 'react';
import { BoutonPlein } from '../../design/controls/buttons';
import { useRetourAndroid } from '../../design/controls/motion';
import { useGeste } from '../../design/controls/useGeste';
import { Alerte } from '../../design/pieces/messages';
import { Text } from '../../design/pieces/Text';
import {
  comptesALAbri,
  comptesDeLaPremiereSauvegarde,
  leJournalEstActif,
  lireApresChaqueChangement,
  lireLaDerniereSauvegardeEnLigne,
} from '../../store/backup/journal';
import { useSessionOccupee, useSuiviDeLaSauvegarde } from '../backup/backup-hooks';
import { commencerLaSauvegarde, envoyerLeJournal, regarderLesFichiers } from '../backup/engine';
import { useEncoreLa } from '../login/useEncoreLa';
import { LienCentre } from '../pieces/LienCentre';
import { BLOCS, PageCentree, TEXTES, Titre } from '../pieces/PageCentree';
import { LignesDAvancement, PageCEstFait, PageDAttente, PageEnRoute } from '../pieces/progress';
import {
  type EtatDeLaSauvegarde,
  fichiersALAbri,
  lignesDeLaPremiereSauvegarde,
  MOTS_DE_LA_SAUVEGARDE as MOTS,
  phraseDeLaReprise,
  phraseDeLaSauvegardeFaite,
  phraseDesFichiersQuiSuivront,
} from '../rules/backup/state-words';
import { phraseDuSouci } from '../rules/login-words';

type Etape =
  | { nom: 'debut' | 'en-cours' | 'faite' }
  | {
      nom: 'arretee';
      raison: string;
      /** The date of the last whole backup when this one stopped: a new one means that it went on by itself. */
      derniere: string;
    };

const auDepart = (): Etape => ({ nom: leJournalEstActif() ? 'en-cours' : 'debut' });

function avancement({ fichiers }: EtatDeLaSauvegarde) {
  const { photos, voix } = fichiersALAbri(fichiers);
  return lignesDeLaPremiereSauvegarde({
    ...comptesDeLaPremiereSauvegarde(),
    photos: photos + (fichiers?.photosEnAttente ?? 0),
    photosParties: photos,
    voix: voix + (fichiers?.voixEnAttente ?? 0),
    voixParties: voix,
  });
}

interface Proprietes {
  onRevenir: () => void;
  /** The account already holds a backup. */
  onConnue: () => void;
  libelleRevenir?: string;
}

/** A library goes online for the first time, under the reader's eyes. It goes on when they leave. */
export function PremiereSauvegarde({ onRevenir, onConnue, libelleRevenir = MOTS.revenirAuxReglages }: Proprietes) {
  const encoreLa = useEncoreLa();
  const etat = useSuiviDeLaSauvegarde();
  const [etape, setEtape] = useState(auDepart);
  useRetourAndroid(onRevenir);
  useSessionOccupee();

  const sauvegarder = useGeste(async () => {
    const arreter = (raison: string) =>
      setEtape({ nom: 'arretee', raison, derniere: lireLaDerniereSauvegardeEnLigne() });
    setEtape(auDepart());
    if (!leJournalEstActif()) {
      const debut = await commencerLaSauvegarde();
      if (!encoreLa.current) return;
      if (!debut.etat) return arreter(debut.raison);
      if (debut.etat === 'connue') return onConnue();
      setEtape({ nom: 'en-cours' });
    }
    const envoi = await envoyerLeJournal();
    if (!envoi.ok) return arreter(envoi.raison);
    await regarderLesFichiers({ maintenant: true }).catch(() => null);
    setEtape({ nom: 'faite' });
  });
  useEffect(() => void sauvegarder(), [sauvegarder]);

  if (etape.nom === 'arretee' && !etat.enCours && etat.derniere !== '' && etat.derniere !== etape.derniere) {
    setEtape({ nom: 'faite' });
  }

  if (etape.nom === 'debut') return <PageDAttente message={MOTS.titreEnCours} />;
  if (etape.nom === 'en-cours') {
    return <PageEnRoute titre={MOTS.titreEnCours} lignes={avancement(etat)} note={MOTS.siTuFermes} />;
  }
  if (etape.nom === 'arretee') {
    return (
      <PageCentree>
        <Titre>{MOTS.titreArretee}</Titre>
        <LignesDAvancement
          lignes={avancement(etat).map((ligne) => (ligne.etat === 'en-cours' ? { ...ligne, etat: 'a-venir' } : ligne))}
        />
        <Alerte annoncer texte={phraseDeLaReprise(lireApresChaqueChangement())} style={BLOCS.alerte} />
        {etape.raison !== 'reseau' && <Text style={TEXTES.note}>{phraseDuSouci(etape.raison)}</Text>}
        <BoutonPlein libelle={MOTS.reessayer} onPress={sauvegarder} style={BLOCS.bouton} />
        <LienCentre libelle={libelleRevenir} onPress={onRevenir} style={BLOCS.lien} />
      </PageCentree>
    );
  }

  const suivront = phraseDesFichiersQuiSuivront(etat);
  return (
    <PageCEstFait
      titre={MOTS.titreFait}
      phrase={phraseDeLaSauvegardeFaite({ ...comptesALAbri(), ...fichiersALAbri(etat.fichiers) })}
    >
      {suivront !== '' && <Text style={TEXTES.note}>{suivront}</Text>}
      <Text style={TEXTES.note}>{MOTS.ensuite}</Text>
      <BoutonPlein libelle={libelleRevenir} onPress={onRevenir} style={BLOCS.bouton} />
    </PageCEstFait>
  );
}
