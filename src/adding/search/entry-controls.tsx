import { type KeyboardTypeOptions, StyleSheet, type TextInputProps, View } from 'react-native';
import { useNomDuChamp } from '../../design/controls/field-names';
import { type SaisieLiee, SUIT_LE_TEXTE } from '../../design/controls/fields';
import { FICHE_SAISIE } from '../../design/layout/filing-and-entry';
import { ChampDeTexte } from '../../design/pieces/ChampDeTexte';
import { PastilleContour } from '../../design/pieces/PastilleContour';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { BOUTONS } from '../../design/tokens/controls';
import { EN_TETE, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { AJOUT_EN_COURS } from '../../places/OuLeRanger';

interface ProprietesDuBouton {
  pret: boolean;
  enAjout?: boolean;
  onPress: () => void;
}

/** The small button that ends a top bar. */
export function BoutonAjouter({ pret, enAjout = false, onPress }: ProprietesDuBouton) {
  const texte = enAjout ? AJOUT_EN_COURS : 'Ajouter';
  const utilisable = pret && !enAjout;
  return (
    <Pressable
      role="button"
      aria-label={texte}
      aria-busy={enAjout}
      disabled={!pret}
      onPress={utilisable ? onPress : undefined}
      style={styles.zoneDuBouton}
    >
      {({ pressed }) => (
        <View style={[styles.bouton, !pret && styles.boutonEteint, pressed && utilisable && styles.boutonAppuye]}>
          <Text style={[styles.texteDuBouton, !pret && styles.texteEteint]}>{texte}</Text>
        </View>
      )}
    </Pressable>
  );
}

interface ProprietesDuChamp<C extends string> {
  nom: string;
  valeur: string;
  onChanger: (texte: string) => void;
  invite?: string;
  /** In large letters, on as many lines as the text needs. */
  titre?: boolean;
  chiffres?: boolean;
  clavier?: KeyboardTypeOptions;
  capitales?: TextInputProps['autoCapitalize'];
  actif?: boolean;
  /** Given the field's key as it gains the focus, null as it loses it. */
  onActif?: (cle: C | null) => void;
  cle: C;
  /** Ties it to the sentence that refuses it. */
  refus?: SaisieLiee;
  autoFocus?: boolean;
}

export function ChampSouligne<C extends string>({
  nom,
  valeur,
  onChanger,
  invite,
  titre = false,
  chiffres = false,
  clavier = 'default',
  capitales = 'sentences',
  actif = false,
  onActif,
  cle,
  refus,
  autoFocus = false,
}: ProprietesDuChamp<C>) {
  const nomDuChamp = useNomDuChamp(nom);
  return (
    <View style={styles.champ}>
      <Text {...nomDuChamp.etiquette} style={styles.nom}>
        {nom}
      </Text>
      <ChampDeTexte
        nom={nomDuChamp}
        value={valeur}
        // A title that was pasted may bring the line breaks of its page.
        onChangeText={(texte) => onChanger(titre ? texte.replace(/\s*[\r\n]+\s*/g, ' ') : texte)}
        placeholder={invite}
        multiline={titre}
        submitBehavior="blurAndSubmit"
        keyboardType={clavier}
        autoCapitalize={capitales}
        autoCorrect={false}
        autoFocus={autoFocus}
        onFocus={() => onActif?.(cle)}
        onBlur={() => onActif?.(null)}
        {...refus}
        style={[
          styles.saisie,
          // What invites to type is no number.
          chiffres && valeur !== '' && TYPO.saisieEnChiffres,
          titre && styles.saisieDuTitre,
          actif && styles.traitActif,
          refus?.['aria-invalid'] && styles.traitEnErreur,
        ]}
      />
    </View>
  );
}

interface ProprietesDesPropositions {
  liste?: readonly string[] | null;
  onChoisir: (libelle: string) => void;
}

/** What the reader may pick rather than type. */
export function Propositions({ liste, onChoisir }: ProprietesDesPropositions) {
  if (!liste || liste.length === 0) return null;
  return (
    <View style={styles.propositions}>
      {liste.map((libelle) => (
        <Pressable
          key={libelle}
          role="button"
          aria-label={`${libelle}. Choisir`}
          hitSlop={FICHE_SAISIE.ecartPropositions}
          onPress={() => onChoisir(libelle)}
        >
          <PastilleContour libelle={libelle} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  zoneDuBouton: { justifyContent: 'center', minHeight: EN_TETE.zoneOutil },
  bouton: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: FICHE_SAISIE.hauteurAjouter,
    paddingHorizontal: FICHE_SAISIE.padAjouter,
    borderRadius: FICHE_SAISIE.rayonAjouter,
    backgroundColor: BOUTONS.primaire.defaut.fond,
  },
  boutonEteint: { backgroundColor: FICHE_SAISIE.fondAjouterEteint },
  boutonAppuye: { backgroundColor: BOUTONS.primaire.presse.fond },
  texteDuBouton: { ...TYPO.ajouterDeLaFiche, color: BOUTONS.primaire.defaut.texte },
  texteEteint: { color: FICHE_SAISIE.encreAjouterEteint },

  champ: { gap: FICHE_SAISIE.ecartIntitule },
  nom: { ...TYPO.intituleDeChamp, color: COULEURS.texteSecondaire },
  saisie: {
    ...TYPO.saisieDeChamp,
    minHeight: FICHE_SAISIE.hauteurDeChamp + FICHE_SAISIE.padSousLeTexte + MESURES.filet,
    padding: 0,
    paddingBottom: FICHE_SAISIE.padSousLeTexte,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: FICHE_SAISIE.traitRepos,
    color: COULEURS.textePrincipal,
    // The line under the text already says which field is in use, in a browser too.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  saisieDuTitre: {
    ...TYPO.saisieDuTitre,
    ...SUIT_LE_TEXTE,
    minHeight: FICHE_SAISIE.hauteurDuTitre + FICHE_SAISIE.padSousLeTexte,
  },
  traitActif: { borderBottomColor: FICHE_SAISIE.traitActif },
  traitEnErreur: { borderBottomColor: COULEURS.erreurSaisie },

  propositions: { flexDirection: 'row', flexWrap: 'wrap', gap: FICHE_SAISIE.ecartPropositions },
});
