import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, StyleSheet, type TextInputSelectionChangeEvent, View } from 'react-native';
import { BoutonPlein } from '../../design/controls/buttons';
import { MON_CARNET, RECOPIER } from '../../design/layout/notebook';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import type { ChampDuTelephone } from '../../design/pieces/ChampDeTexte';
import { Alerte } from '../../design/pieces/messages';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import type { ThemeDuCarnet } from '../../store/notebook/themes';
import type { EntreeDuCarnet, LivreEnBase } from '../../store/rules/records';
import { net } from '../../store/rules/texts';
import { EcranRecopier, LienRecopier, type PassagePris } from '../reading/EcranRecopier';
import { useRecopier } from '../reading/useRecopier';
import { laPageAChange, themesAvecLEcriture } from '../rules/editor';
import { MOTS_DE_RECOPIER, poserLePassage, repereAPoser } from '../rules/passage';
import { entreeEnregistrable, motsDuType } from '../rules/traces';
import { BlocDeLaRetranscription, RemplacerOuAjouter } from './BlocDeLaRetranscription';
import type { BrouillonDeTrace, EcrireLeBrouillon, EtatDeLaSaisie } from './draft';
import { FenetreDEcriture } from './FenetreDEcriture';
import { CarteDuLivre, NoteSurLaPage, PassageRecopie, PhotoSurLaPage, Repere, VoixSurLaPage } from './page-parts';
import { QuitterLaTrace } from './QuitterLaTrace';
import { ThemesDeLaPage } from './ThemesDeLaPage';

const MOTS = {
  annuler: 'Annuler',
  garder: 'Garder',
  ilManque: 'Il manque quelque chose',
  manque: { photo: 'Une entrée « photo » a besoin d’une photo.', texte: 'Écris au moins une ligne.' },
} as const;

const { pageBlanche } = MON_CARNET;

interface Proprietes {
  /** Nothing is drawn without it. */
  entree: BrouillonDeTrace | null;
  manque?: EtatDeLaSaisie['manque'];
  /** The stored trace that is being changed. */
  origine?: EntreeDuCarnet | null;
  livre?: LivreEnBase | null;
  /** What the mark refers to: a book that is listened to has times, not pages. */
  support?: string | null;
  themes?: readonly ThemeDuCarnet[];
  themesDuLivre?: readonly string[];
  sansChanger?: boolean;
  onEcrire: EcrireLeBrouillon;
  onReprendrePhoto: () => void;
  onChoisirPhoto: () => void;
  onChangerDeLivre?: () => void;
  onGarder: (themes: readonly string[]) => void;
  onAbandonner: () => void;
  onReenregistrer?: () => void;
  /** Windows that open above the page. */
  children?: ReactNode;
}

/** The page on which a trace is written or changed. What it holds by itself goes with the draft. */
export function PageBlanche(props: Proprietes) {
  const { entree } = props;
  const retour = useRef<() => void>(null);
  return (
    <FenetreDEcriture
      visible={entree !== null}
      parle={motsDuType(entree?.type).titre}
      fond={COULEURS.fondNote}
      onRetour={() => retour.current?.()}
    >
      {entree && <Page {...props} entree={entree} retour={retour} />}
    </FenetreDEcriture>
  );
}

function Page({
  entree,
  manque,
  origine,
  livre,
  support,
  themes,
  themesDuLivre,
  sansChanger = false,
  retour,
  children,
  ...gestes
}: Proprietes & { entree: BrouillonDeTrace; retour: Ref<() => void> }) {
  const { onEcrire, onAbandonner } = gestes;
  const { type } = entree;
  const nouvelle = !entree.id;
  const [quitte, setQuitte] = useState(false);
  const [dejaEcrit, setDejaEcrit] = useState(false);
  /** The theme that is being typed, which "Garder" keeps too. */
  const [frappe, setFrappe] = useState('');
  const { recopier, champ, recopie, prendre, ecrireALaMain } = usePassageRecopie(entree, onEcrire);
  const bas = useBasDeLEcran(pageBlanche.padPied.bas);
  const audio = net(support).toLowerCase() === 'audio';

  const avecLaFrappe = themesAvecLEcriture(entree.themes, frappe);
  const annuler = () =>
    laPageAChange(origine, { ...entree, themes: avecLaFrappe }) ? setQuitte(true) : onAbandonner();
  useImperativeHandle(retour, () => (recopier.etape ? recopier.fermer : annuler));

  const lienRecopier = !audio && (
    <LienRecopier
      libelle={recopier.aUneLecture ? MOTS_DE_RECOPIER.lienDeNouveau : MOTS_DE_RECOPIER.lien}
      onPress={recopier.aUneLecture ? recopier.rouvrir : recopier.commencer}
    />
  );
  const pied = (
    <View style={[styles.pied, { paddingBottom: bas }]}>
      <ThemesDeLaPage
        texte={entree.texte}
        choisis={entree.themes}
        themes={themes}
        themesDuLivre={themesDuLivre}
        frappe={frappe}
        onFrappe={setFrappe}
        onChoisis={(choisis) => onEcrire('themes', choisis)}
      />
      {livre && (
        <CarteDuLivre livre={livre} onChanger={nouvelle && !sansChanger ? gestes.onChangerDeLivre : undefined} />
      )}
    </View>
  );
  return (
    <>
      <View style={[styles.page, recopier.etape && styles.couverte]}>
        <View style={styles.barre}>
          <Pressable role="button" hitSlop={pageBlanche.debordAnnuler} onPress={annuler}>
            <Text style={styles.annuler}>{MOTS.annuler}</Text>
          </Pressable>
          <BoutonPlein
            libelle={MOTS.garder}
            lignes={1}
            eteint={!entreeEnregistrable(entree)}
            onPress={() => gestes.onGarder(avecLaFrappe)}
            typo={TYPO.garderPageBlanche}
            style={styles.garder}
          />
        </View>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.defilement}>
          <View style={styles.corps}>
            {manque && <Alerte annoncer titre={MOTS.ilManque} texte={MOTS.manque[manque]} />}
            {type === 'citation' && <PassageRecopie {...champ} />}
            {type === 'note' && <NoteSurLaPage {...champ} />}
            {recopie && <Text style={styles.recopie}>{MOTS_DE_RECOPIER.recopie}</Text>}
            {type === 'note' && lienRecopier}
            {type === 'photo' && (
              <PhotoSurLaPage
                entree={entree}
                onLegende={(texte) => onEcrire('texte', texte)}
                onPhotographier={gestes.onReprendrePhoto}
                onChoisir={gestes.onChoisirPhoto}
              />
            )}
            {type === 'voix' && (
              <VoixSurLaPage
                entree={entree}
                titre={livre?.titre}
                onMot={(texte) => onEcrire('texte', texte)}
                onReenregistrer={nouvelle ? gestes.onReenregistrer : undefined}
              />
            )}
            <Repere audio={audio} valeur={entree.repere} onChange={(repere) => onEcrire('repere', repere)} />
            {type === 'voix' && (
              <BlocDeLaRetranscription
                key={entree.son}
                entree={entree}
                onEcrire={onEcrire}
                onDejaEcrit={() => setDejaEcrit(true)}
              />
            )}
            {type === 'citation' && lienRecopier}
          </View>
          {pied}
        </ScrollView>
      </View>
      {children}
      <RemplacerOuAjouter
        visible={dejaEcrit}
        entree={entree}
        onEcrire={onEcrire}
        onFermer={() => setDejaEcrit(false)}
      />
      <EcranRecopier recopier={recopier} onPrendre={prendre} onEcrireALaMain={ecrireALaMain} />
      <QuitterLaTrace
        visible={quitte}
        type={type}
        titre={livre?.titre}
        modification={!nouvelle}
        onQuitter={onAbandonner}
        onRester={() => setQuitte(false)}
      />
    </>
  );
}

/** The field of a quotation or a note, which a passage read on a photo enters at the cursor. */
function usePassageRecopie({ id, texte, repere }: BrouillonDeTrace, onEcrire: EcrireLeBrouillon) {
  const recopier = useRecopier();
  const saisie = useRef<ChampDuTelephone>(null);
  const curseur = useRef(Number.NaN);
  const [recopie, setRecopie] = useState(false);
  return {
    recopier,
    recopie,
    champ: {
      ref: saisie,
      autoFocus: !id,
      value: texte,
      onChangeText(ecrit: string) {
        setRecopie(false);
        onEcrire('texte', ecrit);
      },
      onSelectionChange({ nativeEvent }: TextInputSelectionChangeEvent) {
        curseur.current = nativeEvent.selection.end;
      },
    },
    prendre({ passage, repere: lu }: PassagePris) {
      const pose = poserLePassage({ texte, curseur: curseur.current, passage });
      curseur.current = pose.curseur;
      onEcrire('texte', pose.texte);
      const aPoser = repereAPoser(repere, lu);
      if (aPoser) onEcrire('repere', aPoser);
      setRecopie(true);
      recopier.fermer();
    },
    ecrireALaMain() {
      recopier.fermer();
      // The field takes no focus until its page shows again.
      requestAnimationFrame(() => saisie.current?.focus());
    },
  };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  couverte: { display: 'none' },
  barre: {
    minHeight: pageBlanche.hauteurBarre,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: pageBlanche.margeBarre,
    paddingVertical: ESPACES.tresPetit,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.filetNote,
  },
  annuler: { ...TYPO.annulerEnHaut, color: COULEURS.textePrincipal },
  garder: { minHeight: pageBlanche.hauteurGarder, paddingHorizontal: pageBlanche.padGarder },
  defilement: { flexGrow: 1 },
  corps: {
    flexGrow: 1,
    gap: pageBlanche.ecartCorps,
    paddingTop: pageBlanche.padCorps.haut,
    paddingHorizontal: pageBlanche.padCorps.cotes,
    paddingBottom: pageBlanche.padCorps.bas,
  },
  recopie: { ...RECOPIER.typo.recopie, color: COULEURS.texteSecondaire },
  pied: {
    gap: pageBlanche.ecartPied,
    paddingTop: pageBlanche.padPied.haut,
    paddingHorizontal: pageBlanche.padPied.cotes,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.filetNote,
  },
});
