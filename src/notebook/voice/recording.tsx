import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BoutonContour } from '../../design/controls/buttons';
import { EnPied, FeuilleBasse, FeuilleConfirmation, useDerniere } from '../../design/controls/sheets';
import { REFUS_DU_MICRO } from '../../design/layout/notebook';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { TYPO } from '../../design/tokens/type';
import { suivreLEtat } from '../../phone/device/app-state';
import { ouvrirLesReglages } from '../../phone/device/links';
import type { SeanceEnBase } from '../../store/rules/records';
import type { SaisieDuCarnet } from '../editor/draft';
import { Lien } from '../editor/links';
import type { LivreNomme } from '../rules/editor';
import { chargerLaBriqueDeLaVoix } from './audio';
import { EnregistrerUneVoix } from './EnregistrerUneVoix';
import { useGestesDeLaVoix } from './FournisseurDeLaVoix';
import { SigneDeLaVoix } from './voice-signs';

const MOTS = {
  absente: 'La voix n’est pas disponible ici',
  pourquoi: 'Ce téléphone ne sait pas encore enregistrer dans cette version de l’application.',
  fermer: 'Fermer',
  compris: 'Compris',
  titreDuRefus: 'GARDER UNE TRACE · VOIX',
  sansMicro: 'Pagelin n’a pas accès au micro. Tu peux l’autoriser dans les réglages du téléphone.',
  reglages: 'Ouvrir les réglages du téléphone',
  note: 'Écrire une note à la place',
} as const;

interface Demande {
  livre: LivreNomme;
  seance: SeanceEnBase | null;
  /** The new take replaces the one of the draft. */
  remplace: boolean;
  /** Why nothing can be recorded: the microphone is refused, or the phone has no recorder. */
  refus: 'micro' | 'brique' | null;
}

/** From the wish to speak to the voice in the draft. */
export function useGarderUneVoix({ commencer, poserLaVoix }: Pick<SaisieDuCarnet, 'commencer' | 'poserLaVoix'>) {
  const { arreter } = useGestesDeLaVoix();
  const [demande, setDemande] = useState<Demande | null>(null);
  const oublier = () => setDemande(null);
  const sansMicro = demande?.refus === 'micro';

  // The reader may come back from the phone's settings.
  useEffect(() => {
    if (!sansMicro) return;
    return suivreLEtat(async (etat) => {
      if (etat !== 'active') return;
      const droit = await chargerLaBriqueDeLaVoix()
        ?.lireLeDroit()
        .catch(() => null);
      if (droit === 'donne') setDemande((refusee) => refusee && { ...refusee, refus: null });
    });
  }, [sansMicro]);

  const ouvrir = async (livre: LivreNomme, seance: SeanceEnBase | null = null, remplace = false) => {
    arreter();
    const brique = chargerLaBriqueDeLaVoix();
    const droit = await brique?.demanderLeDroit().catch(() => null);
    const refus = brique ? 'micro' : 'brique';
    setDemande({ livre, seance, remplace, refus: droit === 'donne' ? null : refus });
  };

  const element = (
    <>
      <EnregistrerUneVoix
        visible={demande?.refus === null}
        livre={demande?.livre}
        seance={demande?.seance}
        onGarder={(voix) => {
          oublier();
          if (demande && !demande.remplace) commencer(demande.livre.id, 'voix');
          poserLaVoix(voix);
        }}
        onAnnuler={oublier}
      />
      <FeuilleConfirmation
        visible={demande?.refus === 'brique'}
        question={MOTS.absente}
        consequence={MOTS.pourquoi}
        libelleAnnuler={MOTS.fermer}
        libelleAction={MOTS.compris}
        destructive={false}
        onConfirmer={oublier}
        onAnnuler={oublier}
      />
      <FeuilleDuMicroRefuse
        micro={sansMicro ? demande : null}
        onNote={(livre) => {
          oublier();
          commencer(livre.id, 'note');
        }}
        onFermer={oublier}
      />
    </>
  );
  return {
    ouvrir,
    reenregistrer: (livre: LivreNomme, seance: SeanceEnBase | null = null) => ouvrir(livre, seance, true),
    element,
  };
}

interface ProprietesDuRefus {
  micro: Demande | null;
  onNote: (livre: LivreNomme) => void;
  onFermer: () => void;
}

function FeuilleDuMicroRefuse({ micro, onNote, onFermer }: ProprietesDuRefus) {
  const refusee = useDerniere(micro);
  return (
    <FeuilleBasse visible={micro !== null} titre={MOTS.titreDuRefus} titreDeSection onFermer={onFermer}>
      {refusee?.livre.titre ? (
        <Text numberOfLines={1} style={styles.titre}>
          {refusee.livre.titre}
        </Text>
      ) : null}
      <View style={styles.corps}>
        <SigneDeLaVoix {...REFUS_DU_MICRO.signe} couleur={COULEURS.texteSecondaire} />
        <Text style={styles.phrase}>{MOTS.sansMicro}</Text>
        <EnPied>
          <BoutonContour libelle={MOTS.reglages} onPress={ouvrirLesReglages} style={styles.reglages} />
          {refusee && !refusee.remplace && (
            <Lien libelle={MOTS.note} onPress={() => onNote(refusee.livre)} style={styles.note} />
          )}
        </EnPied>
      </View>
    </FeuilleBasse>
  );
}

const styles = StyleSheet.create({
  titre: { ...TYPO.titreDansLaFeuilleGarder, color: COULEURS.textePrincipal, textAlign: 'center' },
  corps: { alignItems: 'center', gap: REFUS_DU_MICRO.corps.ecart, paddingTop: REFUS_DU_MICRO.corps.haut },
  phrase: { ...TYPO.phraseDuRefus, color: COULEURS.texteCourant, textAlign: 'center' },
  reglages: { marginHorizontal: REFUS_DU_MICRO.retraitDuBouton, marginBottom: REFUS_DU_MICRO.corps.bas },
  note: { alignSelf: 'center' },
});
