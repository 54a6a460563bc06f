import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { BoutonContour } from '../../design/controls/buttons';
import { Text } from '../../design/pieces/Text';
import { leSonEstLa } from '../../notebook/voice/share-voice';
import {
  briqueDeRetranscription,
  SERVICE_SUR_LE_TELEPHONE,
  SON_DES_VOIX,
} from '../../notebook/voice/transcription-queue';
import { SYSTEME } from '../../phone/device/system';
import type { Transcription } from '../../phone/voice/speech';
import { chargerToutLeCarnet } from '../../store/notebook/trace-reading';
import { messageDe, net } from '../../store/rules/texts';
import { LigneDeSonde, SONDE } from './probe-pieces';

const LANGUE_DE_LA_RETRANSCRIPTION = 'fr-FR';

const MOTS = {
  absente: 'C’est attendu dans le client de développement : la brique n’existe que dans l’application installée.',
  telecharger: 'Télécharger le français',
  demande: 'Demande…',
  sansTelechargement: 'Pas sur ce téléphone (Android seulement).',
  retranscrire: 'Retranscrire ma dernière voix',
  enCours: 'Retranscription…',
  sansVoix: 'Aucune voix dans le carnet, ou son fichier n’est plus sur ce téléphone.',
  refuse: 'accord refusé (micro ou reconnaissance)',
  aide: 'Rien ne part : la reconnaissance se fait sur ce téléphone, et rien n’est écrit dans le carnet. Note les lignes, ou fais une capture. Si « français installé » dit NON, touche « Télécharger le français », attends, puis réessaie.',
} as const;

type Brique = NonNullable<ReturnType<typeof briqueDeRetranscription>>;

const enErreur = (erreur: unknown) => `ERREUR (${messageDe(erreur)})`;

/** For the inspector: drives the recogniser by itself, outside the queue, and writes nothing. */
export function SondeRetranscription() {
  const brique = briqueDeRetranscription();
  return (
    <View style={SONDE.colonne}>
      <LigneDeSonde
        reussi={brique !== null}
        texte={`1. La brique : ${brique ? 'présente' : 'ABSENTE'} dans ce téléphone (android ${SYSTEME.version}).`}
      />
      {brique ? <LeTelephone brique={brique} /> : <LigneDeSonde texte={MOTS.absente} />}
      {brique && <LEssai brique={brique} />}
      <Text style={SONDE.aide}>{MOTS.aide}</Text>
    </View>
  );
}

function essayer(question: () => unknown): string {
  try {
    return JSON.stringify(question());
  } catch (erreur) {
    return enErreur(erreur);
  }
}

async function lireLeTelephone(brique: Brique) {
  const reponses = [
    '2. Le téléphone :',
    `   reconnaissance : ${essayer(brique.reconnaissanceDisponible)}`,
    `   sur le téléphone : ${essayer(brique.surLeTelephone)}`,
    `   service par défaut : ${essayer(brique.serviceParDefaut)}`,
    `   services : ${essayer(brique.tousLesServices)}`,
  ].join('\n');
  try {
    const { installees, connues } = await brique.langues(SERVICE_SUR_LE_TELEPHONE);
    const francais = installees.some((langue) => /^fr/i.test(langue));
    const combien = `(${installees.length} installées, ${connues.length} connues)`;
    return { reponses, francais, langues: `   français installé : ${francais ? 'oui' : 'NON'} ${combien}` };
  } catch (erreur) {
    return { reponses, francais: false, langues: `   langues : ${enErreur(erreur)}` };
  }
}

function LeTelephone({ brique }: { brique: Brique }) {
  const [lu, setLu] = useState<Awaited<ReturnType<typeof lireLeTelephone>> | null>(null);
  const [modele, setModele] = useState('');
  useEffect(() => void lireLeTelephone(brique).then(setLu), [brique]);

  const telechargerLeFrancais = async () => {
    if (!brique.peutTelecharger()) return setModele(MOTS.sansTelechargement);
    setModele(MOTS.demande);
    try {
      const { etat, message } = await brique.telecharger(LANGUE_DE_LA_RETRANSCRIPTION);
      setModele(`${etat || '?'} — ${message ?? ''}`);
      setLu(await lireLeTelephone(brique));
    } catch (erreur) {
      setModele(enErreur(erreur));
    }
  };
  return (
    <>
      {lu && <LigneDeSonde texte={lu.reponses} />}
      {lu && <LigneDeSonde reussi={lu.francais} texte={lu.langues} />}
      <BoutonContour libelle={MOTS.telecharger} onPress={telechargerLeFrancais} />
      {modele !== '' && <LigneDeSonde texte={`3. Le modèle : ${modele}`} />}
    </>
  );
}

interface Essai {
  texte: string;
  /** Length of the voice. */
  secondes?: number;
  /** Milliseconds that it took, once it is over. */
  ecoule?: number;
  erreur?: string;
}

function lignesDeLEssai({ texte, secondes, ecoule, erreur }: Essai): string {
  const voix = secondes === undefined ? '' : ` — une voix de ${secondes} s`;
  const tete = ecoule === undefined ? `En cours${voix}` : `Fini${voix}, en ${(ecoule / 1000).toFixed(1)} s`;
  return `4. ${tete}\n   texte : ${texte ? `« ${texte} »` : '(rien)'}${erreur ? `\n   erreur : ${erreur}` : ''}`;
}

function LEssai({ brique }: { brique: Brique }) {
  const [essai, setEssai] = useState<Essai | null>(null);
  const ecoute = useRef<Transcription>(null);
  useEffect(() => () => ecoute.current?.lacher(), []);

  const retranscrire = async () => {
    const voix = chargerToutLeCarnet().find((trace) => trace.type === 'voix' && leSonEstLa(trace));
    if (!voix?.son) return setEssai({ texte: '', ecoule: 0, erreur: MOTS.sansVoix });
    ecoute.current?.lacher();
    const debut = Date.now();
    const secondes = voix.dureeSon ? Math.round(voix.dureeSon / 1000) : undefined;
    const morceaux: string[] = [];
    const finir = (erreur?: string) =>
      setEssai((avant) => ({
        texte: morceaux.join(' '),
        secondes,
        ecoule: Date.now() - debut,
        erreur: erreur ?? avant?.erreur,
      }));
    setEssai({ texte: '', secondes });
    try {
      if (!(await brique.demanderLeDroit())) return finir(MOTS.refuse);
      ecoute.current = brique.transcrire(
        { adresse: voix.son, langue: LANGUE_DE_LA_RETRANSCRIPTION, partiels: false, ...SON_DES_VOIX },
        {
          onTexte(texte, final) {
            if (final && net(texte) !== '') morceaux.push(net(texte));
            setEssai({ texte: net([...morceaux, final ? '' : texte].join(' ')), secondes });
          },
          onErreur: (code, message) => finir(`${code || '?'} — ${message}`),
          onFin: () => finir(),
        },
      );
    } catch (erreur) {
      finir(`au départ : ${messageDe(erreur)}`);
    }
  };
  const enCours = essai !== null && essai.ecoule === undefined;
  return (
    <>
      <BoutonContour libelle={enCours ? MOTS.enCours : MOTS.retranscrire} eteint={enCours} onPress={retranscrire} />
      {essai && <LigneDeSonde reussi={essai.erreur ? false : undefined} texte={lignesDeLEssai(essai)} />}
    </>
  );
}
