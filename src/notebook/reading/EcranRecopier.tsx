import { useEffect, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { ChargementG } from '../../design/brand/marks';
import { BoutonPlein, ditChoisi } from '../../design/controls/buttons';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { useAnnonce } from '../../design/controls/useAnnonce';
import { useLongueAttente } from '../../design/controls/useLongueAttente';
import { MON_CARNET, RECOPIER } from '../../design/layout/notebook';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { FonctionAVenir } from '../../design/pieces/markers';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { Lien } from '../editor/links';
import {
  type LigneDePageLue,
  motsDeLaLecture,
  type RepereDeLaPage,
  repereLu,
  type SelectionDuPassage,
} from '../rules/page-text';
import {
  ATTENTE_AVANT_LA_LECTURE,
  MOTS_DE_RECOPIER as MOTS,
  type ModeDuPassage,
  modeParDefaut,
  passageChoisi,
  phraseDuRepereLu,
} from '../rules/passage';
import { PAS_SUR_CE_TELEPHONE } from './document-scanner';
import { PageLue } from './PageLue';
import { type Recopier, recopierEstPossible } from './useRecopier';

const { typo, pied, cases } = RECOPIER;

const MODES: readonly ModeDuPassage[] = ['prose', 'vers'];

export interface PassagePris {
  passage: string;
  repere: RepereDeLaPage | null;
}

export function LienRecopier({ libelle = MOTS.lien, onPress }: { libelle?: string; onPress: () => void }) {
  if (!recopierEstPossible()) {
    return <FonctionAVenir libelle={MOTS.lien} picto="appareilPhoto" raison={PAS_SUR_CE_TELEPHONE} />;
  }
  return (
    <Lien
      libelle={libelle}
      picto="appareilPhoto"
      taillePicto={RECOPIER.lien.icone}
      typo={typo.lien}
      onPress={onPress}
      style={styles.lien}
    />
  );
}

interface Proprietes {
  recopier: Recopier;
  onPrendre: (pris: PassagePris) => void;
  onEcrireALaMain: () => void;
}

/** Takes the place of the blank page, within its window. */
export function EcranRecopier({ recopier, onPrendre, onEcrireALaMain }: Proprietes) {
  const { etape, lignes, tour, commencer, fermer } = recopier;
  const bas = useBasDeLEcran(0);
  const agrandi = useTexteAgrandi();
  useEffect(() => {
    if (etape) Keyboard.dismiss();
  }, [etape]);
  if (!etape) return null;
  return (
    <View style={[styles.ecran, { paddingBottom: bas }]}>
      <View style={styles.barre}>
        {/* Enlarged, half of what the title leaves is too little for it. */}
        <View style={!agrandi && styles.aGauche}>
          <MotDeLaBarre mot={MOTS.annuler} onPress={fermer} />
        </View>
        {/* Enlarged, the two buttons fill the bar. */}
        {agrandi && etape === 'choix' ? (
          <View role="heading" aria-level={1} aria-label={MOTS.titre} />
        ) : (
          <Text role="heading" aria-level={1} style={styles.titre}>
            {MOTS.titre}
          </Text>
        )}
        <View style={styles.aDroite}>
          {etape === 'choix' && <MotDeLaBarre mot={MOTS.reprendre} onPress={commencer} />}
        </View>
      </View>
      {etape === 'lecture' && <Attente />}
      {etape === 'rien' && <RienNEstLu onReprendre={commencer} onEcrireALaMain={onEcrireALaMain} />}
      {etape === 'choix' && lignes && <Choix key={tour} lignes={lignes} onPrendre={onPrendre} />}
    </View>
  );
}

function MotDeLaBarre({ mot, onPress }: { mot: string; onPress: () => void }) {
  return (
    <Pressable role="button" hitSlop={MON_CARNET.pageBlanche.debordAnnuler} onPress={onPress}>
      <Text style={styles.motDeLaBarre}>{mot}</Text>
    </Pressable>
  );
}

function Attente() {
  if (!useLongueAttente(ATTENTE_AVANT_LA_LECTURE, true)) return null;
  return (
    <View style={styles.milieu}>
      <ChargementG hauteur={RECOPIER.attente.g} message={MOTS.attente} />
      <Text aria-hidden style={styles.attente}>
        {MOTS.attente}
      </Text>
    </View>
  );
}

function RienNEstLu({ onReprendre, onEcrireALaMain }: { onReprendre: () => void; onEcrireALaMain: () => void }) {
  useAnnonce(MOTS.rienTitre);
  return (
    <ScrollView contentContainerStyle={styles.milieu}>
      <Text style={styles.rienTitre}>{MOTS.rienTitre}</Text>
      <Text style={styles.rienPhrase}>{MOTS.rienPhrase}</Text>
      <BoutonPlein libelle={MOTS.reprendreLaPhoto} onPress={onReprendre} style={styles.reprendre} />
      <Lien libelle={MOTS.ecrireALaMain} typo={typo.lienBas} onPress={onEcrireALaMain} />
    </ScrollView>
  );
}

function Choix({ lignes, onPrendre }: { lignes: readonly LigneDePageLue[]; onPrendre: Proprietes['onPrendre'] }) {
  const [mots] = useState(() => motsDeLaLecture(lignes));
  const [selection, setSelection] = useState<SelectionDuPassage | null>(null);
  const [choisi, setChoisi] = useState<ModeDuPassage | null>(null);
  const agrandi = useTexteAgrandi();
  const propose = modeParDefaut({ lignes, mots, selection });
  const mode = choisi ?? propose ?? 'prose';
  const passage = passageChoisi({ mots, selection, mode });
  const repere = repereLu({ lignes, mots, selection });
  // Enlarged, what stands around the page would leave it no room: the help scrolls with it, and the passage has one line.
  const aide = <Text style={styles.aide}>{MOTS.aide}</Text>;
  return (
    <>
      {!agrandi && aide}
      <PageLue
        avant={agrandi && aide}
        lignes={lignes}
        mots={mots}
        selection={selection}
        onSelection={(nouvelle) => {
          if (nouvelle?.debut === selection?.debut && nouvelle?.fin === selection?.fin) return;
          setSelection(nouvelle);
          setChoisi(null);
        }}
      />
      <View style={styles.pied}>
        {selection && (
          <View style={agrandi ? styles.enColonne : styles.enLigne}>
            <Text
              numberOfLines={agrandi ? 1 : RECOPIER.passageLignes}
              style={[styles.passage, !agrandi && styles.large]}
            >
              {`« ${passage} »`}
            </Text>
            {propose && (
              <View style={[styles.cases, agrandi && styles.casesEnLigne]}>
                {MODES.map((autre) => (
                  <Pressable
                    key={autre}
                    role="button"
                    {...ditChoisi(autre === mode)}
                    onPress={() => setChoisi(autre)}
                    style={[styles.case, autre === mode && styles.caseChoisie]}
                  >
                    <Text style={[styles.motDeLaCase, autre === mode && styles.motChoisi]}>{MOTS[autre]}</Text>
                  </Pressable>
                ))}
              </View>
            )}
          </View>
        )}
        {repere && (
          <Text style={styles.repere}>
            {phraseDuRepereLu(repere)}
            <Text style={styles.numero}>{repere.texte}</Text>
          </Text>
        )}
        <BoutonPlein libelle={MOTS.prendre} eteint={passage === ''} onPress={() => onPrendre({ passage, repere })} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  lien: { alignSelf: 'flex-start', gap: RECOPIER.lien.ecart },
  ecran: { flex: 1 },
  barre: {
    minHeight: RECOPIER.barre.hauteur,
    flexDirection: 'row',
    alignItems: 'center',
    gap: ESPACES.petit,
    paddingHorizontal: RECOPIER.barre.cotes,
  },
  aGauche: { flexGrow: 1, flexBasis: 0, minWidth: 'auto', alignItems: 'flex-start' },
  aDroite: { flexGrow: 1, flexBasis: 0, minWidth: 'auto', alignItems: 'flex-end' },
  motDeLaBarre: { ...typo.barre, color: COULEURS.textePrincipal },
  titre: { ...typo.titre, flexShrink: 1, color: COULEURS.textePrincipal, textAlign: 'center' },
  milieu: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: RECOPIER.attente.ecart,
    paddingHorizontal: RECOPIER.rien,
  },
  attente: { ...typo.attente, color: COULEURS.texteSecondaire },
  rienTitre: { ...typo.rienTitre, color: COULEURS.textePrincipal, textAlign: 'center' },
  rienPhrase: { ...typo.rienPhrase, color: COULEURS.texteSecondaire, textAlign: 'center' },
  reprendre: { alignSelf: 'stretch', marginTop: ESPACES.moyen },
  aide: {
    ...typo.aide,
    paddingHorizontal: RECOPIER.marge,
    paddingBottom: ESPACES.petit,
    color: COULEURS.texteSecondaire,
    textAlign: 'center',
  },
  pied: {
    gap: pied.ecart,
    paddingTop: pied.haut,
    paddingHorizontal: pied.cotes,
    paddingBottom: pied.bas,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.filetNote,
  },
  enLigne: { flexDirection: 'row', alignItems: 'center', gap: pied.ecart },
  enColonne: { gap: pied.ecart },
  passage: { ...typo.passage, color: COULEURS.textePrincipal },
  large: { flex: 1 },
  cases: { gap: cases.ecart },
  casesEnLigne: { flexDirection: 'row' },
  case: {
    minWidth: cases.largeur,
    minHeight: cases.hauteur,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: ESPACES.petit,
    borderRadius: cases.rayon,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetPuce,
  },
  caseChoisie: { borderColor: COULEURS.textePrincipal, backgroundColor: COULEURS.textePrincipal },
  motDeLaCase: { ...typo.cases, color: COULEURS.textePrincipal },
  motChoisi: { color: COULEURS.texteInverse },
  repere: { ...typo.repere, color: COULEURS.texteSecondaire },
  numero: { ...typo.numeroDuRepere, color: COULEURS.textePrincipal },
});
