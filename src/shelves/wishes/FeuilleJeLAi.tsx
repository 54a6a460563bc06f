import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLignesAuPlus } from '../../design/controls/large-print';
import { FeuilleBasse } from '../../design/controls/sheets';
import { FICHE_LIVRE } from '../../design/layout/book-page';
import { OU_LE_RANGER } from '../../design/layout/filing-and-entry';
import { Couverture } from '../../design/pieces/cover';
import { Text } from '../../design/pieces/Text';
import { MotsEntiers } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { ligneDeLaProposition } from '../../discovery/rules/daily-proposal';
import { CasesDuStatut } from '../../places/OuLeRanger';
import type { EnvieEnBase, EtatDeLecture } from '../../store/rules/records';
import { nomsDe } from '../../store/rules/texts';

interface Proprietes {
  visible: boolean;
  livre?: EnvieEnBase | null;
  /** The wish was kept with a word. */
  avecUnMot: boolean;
  onChoisir: (statut: EtatDeLecture) => void;
  onFermer: () => void;
}

/** A wish that has come true leaves for the library: the reader only says where they are in it. */
export function FeuilleJeLAi({ visible, livre = null, avecUnMot, onChoisir, onFermer }: Proprietes) {
  const [enAjout, setEnAjout] = useState<string | null>(null);
  const battement = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    if (visible) setEnAjout(null);
    return () => clearTimeout(battement.current);
  }, [visible]);

  const choisir = (statut: EtatDeLecture) => {
    setEnAjout(statut);
    battement.current = setTimeout(() => onChoisir(statut), OU_LE_RANGER.battementDeLAjout);
  };
  return (
    <FeuilleBasse
      visible={visible}
      titre="Je l’ai"
      sousTitre="Il quitte tes envies. Où en es-tu ?"
      onFermer={() => enAjout === null && onFermer()}
    >
      {livre && <LeLivre livre={livre} />}
      <Text role="heading" aria-level={2} style={styles.statut}>
        STATUT
      </Text>
      <CasesDuStatut enAjout={enAjout} onStatut={choisir} />
      <Text style={styles.note}>Emprunté ? Tu le diras sur sa fiche, qui s’ouvre juste après.</Text>
      {avecUnMot && <Text style={styles.note}>Ton mot devient la première note de son carnet.</Text>}
    </FeuilleBasse>
  );
}

function LeLivre({ livre }: { livre: EnvieEnBase }) {
  const uneLigne = useLignesAuPlus(1);
  const ligne = ligneDeLaProposition(livre);
  return (
    <View accessible role="group" aria-label={nomsDe([livre.titre, ligne]).join(', ')} style={styles.livre}>
      <Couverture initiale livre={livre} largeur={jeLAi.couverture} avecTitre={false} />
      <View style={styles.textes}>
        <MotsEntiers numberOfLines={uneLigne} style={styles.titre}>
          {livre.titre}
        </MotsEntiers>
        {ligne !== '' && (
          <MotsEntiers numberOfLines={uneLigne} style={styles.ligne}>
            {ligne}
          </MotsEntiers>
        )}
      </View>
    </View>
  );
}

const { jeLAi } = FICHE_LIVRE.envie;

const styles = StyleSheet.create({
  livre: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: jeLAi.ecartDuLivre,
    paddingBottom: jeLAi.padDuLivre,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.bordure,
  },
  textes: { flex: 1, gap: jeLAi.ecartTextes },
  titre: { ...TYPO.livreDeJeLAi, color: COULEURS.textePrincipal },
  ligne: { ...TYPO.ligneDuLivreDeJeLAi, color: COULEURS.texteSecondaire },
  statut: {
    ...TYPO.intituleDeJeLAi,
    marginTop: jeLAi.avantStatut,
    marginBottom: jeLAi.avantCases,
    color: COULEURS.texteSecondaire,
  },
  note: { ...TYPO.noteDeJeLAi, marginTop: jeLAi.avantLaNote, color: COULEURS.texteSecondaire },
});
