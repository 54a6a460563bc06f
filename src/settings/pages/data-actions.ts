import { useRef, useState } from 'react';
import {
  choisirUneSauvegarde,
  leFichierEnPreparation,
  partagerUneSauvegarde,
  recupererLesFichiersDUneSauvegarde,
  relireLaBibliothequeRangee,
  remplacerParLaSauvegardeLue,
  supprimerLaBibliothequeDAvant,
} from '../../account/backup/backup-files';
import type { SauvegardeLue } from '../../account/rules/backup/document-reader';
import { ceQuUneSauvegardeApporte, phraseDeLaRecuperation } from '../../account/rules/backup/file-words';
import { laFeuilleEstPartie } from '../../design/controls/sheets';
import { annoncer } from '../../phone/device/accessibility';
import {
  MOTS_DE_CELLE_D_AVANT as CELLE_D_AVANT,
  FICHIER_PRET,
  phraseDuFichierManque,
  phraseDuFichierPret,
  phraseDuRemplacementFait,
} from '../rules/data-sentences';

type Export = 'export' | 'exportBibliotheque';
type Origine = 'reprise' | 'avant';
type Ligne = 'fichier' | Export | Origine | 'recuperation' | 'import';

const SANS_FICHIER = { fichier: '', export: '', exportBibliotheque: '' };
const SANS_REMPLACEMENT = { reprise: '', avant: '' };

interface Suites {
  onChange: () => void;
  onImporterUneListe: () => Promise<string>;
}

/** What the rows of "Tes données" do, and what each has to tell of its last time. */
export function useTesDonnees({ onChange, onImporterUneListe }: Suites) {
  const [resultats, setResultats] = useState<Partial<Record<Ligne, string>>>({});
  const [enCours, setEnCours] = useState<Ligne | null>(null);
  const [aRemplacer, setARemplacer] = useState<{ lue: SauvegardeLue; origine: Origine } | null>(null);
  /** Of the libraries set aside, the one that the reader opened last. */
  const [celleDAvant, setCelleDAvant] = useState('');
  const [aSupprimer, setASupprimer] = useState<SauvegardeLue | null>(null);
  const occupee = useRef(false);

  const noter = (phrases: typeof resultats) => setResultats((avant) => ({ ...avant, ...phrases }));
  const dire = (ligne: Ligne, phrase: string) => {
    noter({ [ligne]: phrase });
    if (phrase !== '') annoncer(phrase);
  };

  /** One at a time: each reads or moves the library's files. */
  const travailler = async (ligne: Ligne, faire: () => Promise<void>) => {
    if (occupee.current) return;
    occupee.current = true;
    setEnCours(ligne);
    noter({ ...(ligne !== 'import' && { ...SANS_FICHIER, ...SANS_REMPLACEMENT }), [ligne]: '' });
    try {
      // A sheet may be leaving, and the phone shows none of its own screens over it.
      setARemplacer(null);
      await laFeuilleEstPartie();
      // The file may have been asked for on another page, or before the settings were last closed.
      await leFichierEnPreparation();
      await faire();
    } finally {
      occupee.current = false;
      setEnCours(null);
    }
  };

  return {
    resultats,
    enCours,
    aRemplacer: aRemplacer?.lue ?? null,

    sauvegarder: () =>
      travailler('fichier', async () => {
        const bilan = await partagerUneSauvegarde();
        const phrase = bilan.reussi ? phraseDuFichierPret(bilan) : phraseDuFichierManque(bilan.message);
        noter({ fichier: phrase });
        annoncer(bilan.reussi ? FICHIER_PRET : phrase);
      }),

    relireUneSauvegarde: () =>
      travailler('reprise', async () => {
        setCelleDAvant('');
        const lue = await choisirUneSauvegarde();
        if (lue) setARemplacer({ lue, origine: 'reprise' });
      }),

    relireCelleDAvant: (nom: string) =>
      travailler('avant', async () => {
        setCelleDAvant(nom);
        setARemplacer({ lue: relireLaBibliothequeRangee(nom), origine: 'avant' });
      }),
    celleDAvant,

    aSupprimer,
    demanderDeSupprimerCelleDAvant() {
      if (!aRemplacer) return;
      setARemplacer(null);
      setASupprimer(aRemplacer.lue);
    },
    nePasSupprimer: () => setASupprimer(null),
    supprimerCelleDAvant() {
      if (!aSupprimer) return;
      setASupprimer(null);
      if (supprimerLaBibliothequeDAvant(celleDAvant)) annoncer(CELLE_D_AVANT.supprimee);
      else dire('avant', CELLE_D_AVANT.resiste);
    },

    remplacer() {
      // Its sheet is still there while it leaves.
      if (!aRemplacer?.lue.lisible) return;
      const bilan = remplacerParLaSauvegardeLue(aRemplacer.lue);
      setARemplacer(null);
      dire(aRemplacer.origine, phraseDuRemplacementFait(bilan, ceQuUneSauvegardeApporte(aRemplacer.lue)));
      if (bilan.ok) onChange();
    },

    nePasRemplacer: () => setARemplacer(null),

    recupererLesFichiers: () =>
      travailler('recuperation', async () => {
        const bilan = await recupererLesFichiersDUneSauvegarde();
        if (bilan) dire('recuperation', phraseDeLaRecuperation(bilan));
      }),

    importer: () => travailler('import', async () => dire('import', await onImporterUneListe())),

    avantUnExport: () => noter(SANS_REMPLACEMENT),

    apresUnExport(ligne: Export, fichier: Parameters<typeof phraseDuFichierPret>[0]) {
      noter(SANS_FICHIER);
      dire(ligne, phraseDuFichierPret(fichier));
    },
  };
}

export type TesDonnees = ReturnType<typeof useTesDonnees>;
