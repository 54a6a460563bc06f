import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SANS_CONTOUR } from '../../design/controls/fields';
import { useLignesAuPlus, useTexteAgrandi } from '../../design/controls/large-print';
import { Icone } from '../../design/icons/Icone';
import { LIVRES } from '../../design/layout/library';
import { MON_CARNET } from '../../design/layout/notebook';
import { ChampDeTexte } from '../../design/pieces/ChampDeTexte';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { MENU_FICHE } from '../../design/tokens/controls';
import { ROLES, SOULIGNEMENT_LIEN } from '../../design/tokens/roles';
import { EN_TETE, ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import {
  cleDeLEtiquette,
  type EtiquetteDuChamp,
  GENRES_D_ETIQUETTE,
  libelleDeProposition,
  type PropositionDeRecherche,
} from '../rules/themes-and-search';
import { TexteSouligne } from './TexteSouligne';

const MOTS = {
  champ: 'Chercher dans le carnet',
  invite: 'Un livre, un auteur, un thème, un mot',
  annuler: 'Annuler',
  annulerParle: 'Annuler la recherche',
  propositions: 'Propositions',
} as const;

const { recherche } = MON_CARNET;

interface ProprietesDuChamp {
  etiquettes?: readonly EtiquetteDuChamp[];
  valeur: string;
  clavierOuvert?: boolean;
  onChanger: (texte: string) => void;
  onValider: (texte: string) => void;
  onRetirer: (etiquette: EtiquetteDuChamp) => void;
  onAnnuler: () => void;
}

/** Stands where the title was. With nothing typed, the erase key marks the last tag, then takes it away. */
export function ChampAEtiquettes({
  etiquettes = [],
  valeur,
  clavierOuvert = true,
  onChanger,
  onValider,
  onRetirer,
  onAnnuler,
}: ProprietesDuChamp) {
  const zone = useRef<ScrollView>(null);
  const [marquee, setMarquee] = useState<string | null>(null);
  const derniere = etiquettes.at(-1);
  const retirer = (etiquette: EtiquetteDuChamp) => {
    setMarquee(null);
    onRetirer(etiquette);
  };
  const effacer = () => {
    if (valeur !== '' || !derniere) return;
    if (marquee === cleDeLEtiquette(derniere)) retirer(derniere);
    else setMarquee(cleDeLEtiquette(derniere));
  };
  return (
    <View style={styles.champ}>
      <Icone role="recherche" taille={LIVRES.enTete.icone} cadre={LIVRES.enTete.icone} />
      <ScrollView
        ref={zone}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="always"
        contentContainerStyle={styles.zone}
        onContentSizeChange={() => zone.current?.scrollToEnd({ animated: false })}
      >
        {etiquettes.map((etiquette) => {
          const cle = cleDeLEtiquette(etiquette);
          return (
            <EtiquettePosee key={cle} {...etiquette} marquee={cle === marquee} onRetirer={() => retirer(etiquette)} />
          );
        })}
        <ChampDeTexte
          nom={MOTS.champ}
          value={valeur}
          placeholder={derniere ? '' : MOTS.invite}
          returnKeyType="search"
          submitBehavior="submit"
          // A browser only knows this older word for it.
          blurOnSubmit={false}
          autoFocus={clavierOuvert}
          autoCorrect={false}
          autoCapitalize="none"
          onChangeText={(texte) => {
            setMarquee(null);
            onChanger(texte);
          }}
          onKeyPress={({ nativeEvent }) => nativeEvent.key === 'Backspace' && effacer()}
          onSubmitEditing={() => onValider(valeur)}
          style={styles.saisie}
        />
      </ScrollView>
      <Pressable role="button" aria-label={MOTS.annulerParle} onPress={onAnnuler} style={styles.annuler}>
        <Text style={styles.texteAnnuler}>{MOTS.annuler}</Text>
      </Pressable>
    </View>
  );
}

function EtiquettePosee({
  genre,
  valeur,
  marquee,
  onRetirer,
}: EtiquetteDuChamp & { marquee: boolean; onRetirer: () => void }) {
  const { croix } = recherche.etiquette;
  return (
    <View style={[styles.etiquette, !useTexteAgrandi() && styles.bornee, marquee && styles.marquee]}>
      <Text style={styles.genre}>{GENRES_D_ETIQUETTE[genre]}</Text>
      <Text numberOfLines={1} style={styles.valeur}>
        {valeur}
      </Text>
      <Pressable
        role="button"
        aria-label={`Retirer ${GENRES_D_ETIQUETTE[genre]} ${valeur}`}
        onPress={onRetirer}
        style={styles.croix}
      >
        <Icone role="fermer" couleur={COULEURS.texteSecondaire} taille={croix} cadre={croix} />
      </Pressable>
    </View>
  );
}

interface ProprietesDesPropositions {
  propositions?: readonly PropositionDeRecherche[];
  tape: string;
  onChoisir: (proposition: PropositionDeRecherche) => void;
}

export function PropositionsDeLaRecherche({ propositions = [], tape, onChoisir }: ProprietesDesPropositions) {
  const lignes = useLignesAuPlus(1);
  const agrandi = useTexteAgrandi();
  if (propositions.length === 0) return null;
  return (
    <View role="menu" aria-label={MOTS.propositions} style={styles.menu}>
      {propositions.map((proposition, rang) => {
        const genre = GENRES_D_ETIQUETTE[proposition.genre];
        const libelle = libelleDeProposition(proposition);
        return (
          <Pressable
            key={cleDeLEtiquette(proposition)}
            role="menuitem"
            aria-label={`${genre}, ${libelle}, ${proposition.combien}`}
            onPress={() => onChoisir(proposition)}
            style={({ pressed }) => [
              styles.proposition,
              agrandi && styles.surDeuxRangs,
              rang > 0 && styles.separee,
              pressed && styles.appuyee,
            ]}
          >
            <Text style={[styles.genre, agrandi ? styles.toutLeRang : styles.colonneDuGenre]}>{genre}</Text>
            <TexteSouligne texte={libelle} mots={[tape]} numberOfLines={lignes} style={styles.libelle} />
            <Text style={styles.combien}>{proposition.combien}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  champ: { flexDirection: 'row', alignItems: 'center', gap: LIVRES.enTete.ecartLoupeTexte },
  zone: { flexGrow: 1, alignItems: 'center', gap: recherche.etiquette.ecart },
  saisie: {
    flexGrow: 1,
    width: recherche.saisieMin,
    minHeight: EN_TETE.zoneOutil,
    padding: 0,
    ...SANS_CONTOUR,
    ...TYPO.saisieRecherche,
    color: COULEURS.textePrincipal,
  },
  annuler: { minHeight: EN_TETE.zoneOutil, justifyContent: 'center' },
  texteAnnuler: { ...TYPO.libelleBouton, ...SOULIGNEMENT_LIEN, color: ROLES.lien },

  etiquette: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: recherche.etiquette.ecart,
    minHeight: recherche.etiquette.hauteur,
    paddingHorizontal: recherche.etiquette.pad,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.filetPuce,
    borderRadius: EN_TETE.rayonPuce,
  },
  // Its line scrolls: in large print, a word needs more room than this.
  bornee: { maxWidth: recherche.etiquette.largeurMax },
  marquee: { borderColor: ROLES.choisi, backgroundColor: COULEURS.fondNote },
  genre: { ...TYPO.genreEtiquette, color: COULEURS.texteSecondaire },
  valeur: { ...TYPO.libellePuce, flexShrink: 1, color: COULEURS.textePrincipal },
  croix: { padding: recherche.etiquette.debord, margin: -recherche.etiquette.debord },

  menu: {
    marginTop: recherche.ecartMenu,
    overflow: 'hidden',
    borderWidth: MESURES.filet,
    borderColor: MENU_FICHE.contour,
    borderRadius: MENU_FICHE.rayon,
    backgroundColor: MENU_FICHE.fond,
  },
  proposition: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: recherche.ecartDansLaLigne,
    minHeight: recherche.hauteurProposition,
    paddingHorizontal: recherche.ecartDansLaLigne,
  },
  surDeuxRangs: { flexWrap: 'wrap', rowGap: 0, paddingVertical: ESPACES.tresPetit },
  toutLeRang: { width: '100%' },
  separee: { borderTopWidth: MESURES.filet, borderTopColor: COULEURS.bordure },
  appuyee: { backgroundColor: COULEURS.fondAppui },
  colonneDuGenre: { minWidth: recherche.colonneGenre },
  libelle: { ...TYPO.ligneNom, flex: 1, color: COULEURS.textePrincipal },
  combien: { ...TYPO.nombrePeriode, color: COULEURS.texteSecondaire },
});
