import type { RefObject } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ditChoisi } from '../controls/buttons';
import { SANS_CONTOUR } from '../controls/fields';
import { useLignesAuPlus, useTexteAgrandi } from '../controls/large-print';
import { useTitreDePage } from '../controls/useTitreDePage';
import type { RoleDIcone } from '../icons/glyphs';
import { Icone } from '../icons/Icone';
import { LIVRES } from '../layout/library';
import { ChampDeTexte } from '../pieces/ChampDeTexte';
import { Pressable } from '../pieces/Pressable';
import { Text } from '../pieces/Text';
import { TitreQuiTient } from '../pieces/TitreQuiTient';
import { COULEURS } from '../tokens/colours';
import { BIBLIOTHEQUE, POINT_DE_REGLAGE, RECHERCHE } from '../tokens/controls';
import { ROLES, SOULIGNEMENT_LIEN } from '../tokens/roles';
import { EN_TETE, ESPACES, MESURES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';

/**
 * For the tab pages that draw their own bar; the hairline comes once their list has scrolled.
 * @public
 */
export const CADRE_EN_TETE = StyleSheet.create({
  barre: {
    minHeight: EN_TETE.hauteur - EN_TETE.hautDuLienRetour,
    marginHorizontal: -MESURES.margeExterieure,
    paddingHorizontal: MESURES.margeExterieure,
    backgroundColor: COULEURS.fondPage,
  },
  barreFilet: { borderBottomWidth: MESURES.filet, borderBottomColor: COULEURS.bordure },
});

interface Outil {
  role: RoleDIcone;
  libelle: string;
  onPress: () => void;
}

export function OutilEnTete({ role, libelle, onPress, refOutil }: Outil & { refOutil?: RefObject<View | null> }) {
  return (
    <Pressable ref={refOutil} role="button" aria-label={libelle} onPress={onPress} style={styles.outil}>
      <Icone role={role} />
    </Pressable>
  );
}

interface ProprietesDeLaRangee {
  titre: string;
  /** A page that holds nothing yet has nothing to search. */
  titreSeul?: boolean;
  onOuvrirRecherche: () => void;
  invite: string;
  outil?: Outil;
  /** Takes the focus back when the search closes. */
  refRecherche?: RefObject<View | null>;
}

export function RangeeEnTete({
  titre,
  titreSeul = false,
  onOuvrirRecherche,
  invite,
  outil,
  refRecherche,
}: ProprietesDeLaRangee) {
  return (
    <View style={styles.rangee}>
      <TitreQuiTient {...useTitreDePage(titre)} numberOfLines={useLignesAuPlus(1)} style={styles.titre}>
        {titre}
      </TitreQuiTient>
      {!titreSeul && (
        <>
          <OutilEnTete role="recherche" libelle={invite} onPress={onOuvrirRecherche} refOutil={refRecherche} />
          {outil && <OutilEnTete {...outil} />}
        </>
      )}
    </View>
  );
}

interface ProprietesDeLaRecherche {
  valeur: string;
  onChanger: (texte: string) => void;
  onAnnuler: () => void;
  invite: string;
  onEffacer?: () => void;
  libelle?: string;
  clavierOuvert?: boolean;
}

/** Stands where the title row was, while a search is open. */
export function RechercheNue({
  valeur,
  onChanger,
  onAnnuler,
  invite,
  onEffacer,
  libelle = 'Chercher dans mes livres',
  clavierOuvert = true,
}: ProprietesDeLaRecherche) {
  const { icone, iconeEffacer } = LIVRES.enTete;
  return (
    <View style={styles.recherche}>
      <Icone role="recherche" taille={icone} cadre={icone} />
      <ChampDeTexte
        nom={libelle}
        value={valeur}
        onChangeText={onChanger}
        placeholder={invite}
        returnKeyType="search"
        autoFocus={clavierOuvert}
        autoCorrect={false}
        autoCapitalize="none"
        style={styles.saisieNue}
      />
      {onEffacer && valeur !== '' && (
        <Pressable role="button" aria-label="Effacer la recherche" onPress={onEffacer} style={styles.effacer}>
          <Icone role="fermer" couleur={COULEURS.texteSecondaire} taille={iconeEffacer} />
        </Pressable>
      )}
      <Pressable role="button" aria-label="Annuler la recherche" onPress={onAnnuler} style={styles.lien}>
        <Text style={styles.texteAnnuler}>Annuler</Text>
      </Pressable>
    </View>
  );
}

interface ProprietesDeLaBarre {
  valeur: string;
  onChanger: (texte: string) => void;
  placeholder: string;
  /** The system's own cross, where it has one. */
  croixNative?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The search field of sheets and small pages. */
export function BarreRecherche({ valeur, onChanger, placeholder, croixNative = false, style }: ProprietesDeLaBarre) {
  return (
    <View style={[styles.cadre, style]}>
      <Icone role="recherche" couleur={COULEURS.texteSecondaire} />
      <ChampDeTexte
        nom={placeholder}
        value={valeur}
        onChangeText={onChanger}
        placeholder={placeholder}
        returnKeyType="search"
        clearButtonMode={croixNative ? 'while-editing' : 'never'}
        autoCorrect={false}
        style={[styles.saisieEncadree, valeur === '' && styles.invitation]}
      />
    </View>
  );
}

interface OngletDeStatut {
  cle: string;
  libelle: string;
  nombre?: number;
  actif: boolean;
}

interface ProprietesDesOnglets {
  onglets?: readonly OngletDeStatut[];
  /** A second press on a tab is for the page to undo. */
  onChoisir: (cle: string) => void;
  /** The page's own side margin, which the band crosses. */
  marge?: number;
  toutVoir?: string;
}

export function OngletsDeStatut({
  onglets = [],
  onChoisir,
  marge = MESURES.margeExterieure,
  toutVoir = 'Touche à nouveau pour voir tous les livres.',
}: ProprietesDesOnglets) {
  return (
    <View style={[styles.bande, { marginHorizontal: -marge }]}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.onglets, { paddingHorizontal: marge }]}
      >
        {onglets.map(({ cle, libelle, nombre, actif }) => {
          const dit = nombre === undefined ? libelle : `${libelle}, ${nombre}`;
          return (
            <Pressable
              key={cle}
              role="button"
              aria-label={actif ? `${dit}. ${toutVoir}` : dit}
              {...ditChoisi(actif)}
              onPress={() => onChoisir(cle)}
              style={[styles.onglet, actif && styles.ongletActif]}
            >
              <Text style={[styles.texteDOnglet, actif && styles.texteActif]}>
                {nombre === undefined ? libelle : `${libelle} ${nombre}`}
              </Text>
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

interface ProprietesDuBilan {
  phrase: string;
  /** A filter, a sort or a search is set. */
  reglagePose: boolean;
  point?: boolean;
  onAffiner: () => void;
  onToutEffacer: () => void;
  /** Takes the focus back when the refine sheet closes. */
  refAffiner?: RefObject<View | null>;
  ditAffiner?: string;
  picto?: 'filtres' | 'periode';
  mot?: string;
}

/** Says what the list shows, and opens what changes it. */
export function LigneDuBilan({
  phrase,
  reglagePose,
  point = reglagePose,
  onAffiner,
  onToutEffacer,
  refAffiner,
  ditAffiner = point ? 'Affiner, un réglage posé' : 'Affiner la liste',
  picto = 'filtres',
  mot = 'Affiner',
}: ProprietesDuBilan) {
  // Beside an enlarged link, the phrase would have room for one word a line.
  const surDeuxRangs = useTexteAgrandi() && reglagePose;
  return (
    <View style={[styles.bilan, surDeuxRangs && styles.surDeuxRangs]}>
      <Pressable
        role="button"
        aria-label={`${phrase}. ${mot}`}
        onPress={onAffiner}
        style={[styles.phrase, surDeuxRangs && styles.toutLeRang]}
      >
        <Text numberOfLines={useLignesAuPlus(1)} style={styles.texteDeLaPhrase}>
          {phrase}
        </Text>
      </Pressable>
      {reglagePose && (
        <Pressable role="button" aria-label="Tout effacer" onPress={onToutEffacer} style={styles.lien}>
          <Text style={styles.texteEffacer}>Tout effacer</Text>
        </Pressable>
      )}
      <Pressable
        ref={refAffiner}
        role="button"
        aria-label={ditAffiner}
        // Above it are the tabs.
        hitSlop={AUX_COTES}
        onPress={onAffiner}
        style={styles.affiner}
      >
        <IconeAffiner point={point} role={picto} />
        {!reglagePose && <Text style={styles.mot}>{mot}</Text>}
      </Pressable>
    </View>
  );
}

export function IconeAffiner({ point = false, role = 'filtres' }: { point?: boolean; role?: 'filtres' | 'periode' }) {
  const { icone } = LIVRES.enTete;
  return (
    <View>
      <Icone role={role} taille={icone} cadre={icone} />
      {point && <View style={styles.point} />}
    </View>
  );
}

const { hauteurLigne, ecartLoupeTexte, rapprochementEffacer, ecartStatuts, traitStatut, ecartBilan, ecartIconeMot } =
  LIVRES.enTete;

const AUX_COTES = { left: ecartBilan, right: ecartBilan };

const styles = StyleSheet.create({
  rangee: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    // The title stays where it is on a page without tools.
    minHeight: EN_TETE.zoneOutil,
    marginRight: -BIBLIOTHEQUE.debordementOutils,
  },
  titre: { ...TYPO.titrePage, flex: 1, color: COULEURS.textePrincipal },
  outil: { width: EN_TETE.zoneOutil, height: EN_TETE.zoneOutil, alignItems: 'center', justifyContent: 'center' },

  recherche: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: ecartLoupeTexte },
  saisieNue: {
    flex: 1,
    minWidth: 0,
    minHeight: hauteurLigne,
    padding: 0,
    ...SANS_CONTOUR,
    fontFamily: TYPO.saisieRecherche.fontFamily,
    fontSize: TYPO.saisieRecherche.fontSize,
    color: COULEURS.textePrincipal,
  },
  effacer: {
    width: EN_TETE.zoneOutil,
    height: EN_TETE.zoneOutil,
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: -rapprochementEffacer,
  },
  lien: { minHeight: hauteurLigne, justifyContent: 'center' },
  texteAnnuler: { ...TYPO.libelleBouton, ...SOULIGNEMENT_LIEN, color: ROLES.lien },

  cadre: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: RECHERCHE.ecartLoupeTexte,
    minHeight: RECHERCHE.hauteur,
    paddingHorizontal: RECHERCHE.padCadre,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: RECHERCHE.rayonCadre,
  },
  saisieEncadree: {
    ...TYPO.texteChamp,
    flex: 1,
    minWidth: 0,
    minHeight: EN_TETE.zoneTactile,
    padding: 0,
    ...SANS_CONTOUR,
    color: COULEURS.textePrincipal,
  },
  invitation: { fontFamily: TYPO.texteExemple.fontFamily },

  bande: { borderBottomWidth: MESURES.filet, borderBottomColor: COULEURS.bordure },
  onglets: { flexGrow: 1, justifyContent: 'space-between', gap: ecartStatuts },
  onglet: {
    minHeight: hauteurLigne,
    justifyContent: 'center',
    borderBottomWidth: traitStatut,
    borderBottomColor: COULEURS.fondPage,
  },
  ongletActif: { borderBottomColor: ROLES.choisi },
  texteDOnglet: { ...TYPO.libellePuce, color: COULEURS.texteSecondaire },
  texteActif: { color: ROLES.choisi },

  bilan: { flexDirection: 'row', alignItems: 'center', gap: ecartBilan, minHeight: hauteurLigne },
  surDeuxRangs: { flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 0 },
  toutLeRang: { flexBasis: '100%' },
  phrase: { flex: 1, minHeight: hauteurLigne, justifyContent: 'center' },
  texteDeLaPhrase: { ...TYPO.texteAide, color: COULEURS.texteSecondaire, paddingVertical: ESPACES.tresPetit },
  texteEffacer: { ...TYPO.libellePuce, ...SOULIGNEMENT_LIEN, color: ROLES.lien },
  affiner: { flexDirection: 'row', alignItems: 'center', gap: ecartIconeMot, minHeight: hauteurLigne },
  mot: { ...TYPO.libellePuce, color: ROLES.lien },
  point: {
    position: 'absolute',
    // The ring is drawn around the dot, not out of it.
    top: POINT_DE_REGLAGE.haut - POINT_DE_REGLAGE.lisere,
    right: POINT_DE_REGLAGE.droite - POINT_DE_REGLAGE.lisere,
    width: POINT_DE_REGLAGE.taille + 2 * POINT_DE_REGLAGE.lisere,
    height: POINT_DE_REGLAGE.taille + 2 * POINT_DE_REGLAGE.lisere,
    borderRadius: POINT_DE_REGLAGE.taille,
    borderWidth: POINT_DE_REGLAGE.lisere,
    borderColor: COULEURS.fondPage,
    backgroundColor: ROLES.signal,
  },
});
