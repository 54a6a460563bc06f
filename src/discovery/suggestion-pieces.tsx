import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { DESSINE, useLignesAuPlus } from '../design/controls/large-print';
import { Icone } from '../design/icons/Icone';
import { FICHE_DE_DEMANDE } from '../design/layout/people-and-ai';
import { FAMILLE_IA } from '../design/layout/suggestions';
import { Couverture } from '../design/pieces/cover';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { MotsEntiers } from '../design/pieces/TitreQuiTient';
import { COULEURS } from '../design/tokens/colours';
import { ROLES, SOULIGNEMENT_LIEN } from '../design/tokens/roles';
import { EN_TETE, ESPACES, MESURES } from '../design/tokens/spacing';
import { POLICES, TYPO } from '../design/tokens/type';
import { joindre, net } from '../store/rules/texts';
import { MOTS_DU_FIL } from './rules/universe';
import { PhraseDeLIA } from './SigneIA';

interface ProprietesDeLaLigne {
  texte: string | null | undefined;
  gris?: boolean;
  /** On the darker paper of a card, the usual copper is too faint for letters so small. */
  surUneCarte?: boolean;
  lignes?: number;
  style?: StyleProp<TextStyle>;
}

/** Heads every proposal: where it starts from. */
export function LigneDOuCaPart({ texte, gris = false, surUneCarte = false, lignes, style }: ProprietesDeLaLigne) {
  if (!texte) return null;
  return (
    <Text numberOfLines={lignes} style={[styles.dOu, surUneCarte && styles.soutenu, gris && styles.gris, style]}>
      {texte}
    </Text>
  );
}

interface LivrePropose {
  titre: string;
  annee?: string;
  genre?: string;
  couverture?: string | null;
  enEnvie?: boolean;
}

/** Shares of the cover's width. */
const INITIALE = { corps: 0.3, ligne: 0.36 } as const;

interface ProprietesDeLaCouverture {
  livre: LivrePropose;
  largeur: number;
  rayon?: number;
}

/** Of a book that isn't the reader's: it has no binding of its own yet. */
export function CouvertureDeLaFamille({
  livre,
  largeur,
  rayon = FAMILLE_IA.carte.rayonCouverture,
}: ProprietesDeLaCouverture) {
  const [initiale = ''] = net(livre.titre);
  const corps = { fontSize: Math.round(largeur * INITIALE.corps), lineHeight: Math.round(largeur * INITIALE.ligne) };
  const taille = { width: largeur, height: Math.round(largeur * MESURES.ratioCouverture), borderRadius: rayon };
  return (
    <View aria-hidden style={[styles.couverture, taille]}>
      {net(livre.couverture) ? (
        <Couverture livre={livre} largeur={largeur} avecTitre={false} />
      ) : (
        <Text allowFontScaling={false} style={[styles.initiale, corps]}>
          {initiale.toLocaleUpperCase('fr')}
        </Text>
      )}
    </View>
  );
}

const ENVIE = { mot: 'Envie', debord: 10, opaciteAuToucher: 0.6, ...FICHE_DE_DEMANDE.propositions.gestes } as const;

const LIGNES_DU_TITRE = 3;

interface ProprietesDuLivre {
  livre: LivrePropose | null | undefined;
  /** Why this one, in the AI's words. */
  phrase?: string;
  onEnvie: () => void;
}

/** The book by which to enter an author's work. */
export function PourCommencerPourToi({ livre, phrase = '', onEnvie }: ProprietesDuLivre) {
  const lignes = useLignesAuPlus(LIGNES_DU_TITRE);
  if (!livre) return null;
  const detail = joindre([livre.annee, livre.genre]);
  return (
    <View style={styles.bloc}>
      <View style={styles.livre}>
        <CouvertureDeLaFamille livre={livre} largeur={FAMILLE_IA.pageAuteur.couverture} />
        <View style={styles.textes}>
          <MotsEntiers numberOfLines={lignes} style={styles.titre}>
            {livre.titre}
          </MotsEntiers>
          {detail !== '' && <Text style={styles.detail}>{detail}</Text>}
        </View>
        {livre.enEnvie ? (
          <View accessible role="note" aria-label={`${livre.titre}, ${MOTS_DU_FIL.dansMesEnvies}`} style={styles.envie}>
            <Icone role="coche" couleur={COULEURS.texteSecondaire} taille={ENVIE.icone} cadre={ENVIE.icone} />
            <Text style={styles.detail}>{MOTS_DU_FIL.dansMesEnvies}</Text>
          </View>
        ) : (
          <Pressable
            role="button"
            aria-label={`Ajouter ${livre.titre} à tes envies`}
            hitSlop={ENVIE.debord}
            onPress={onEnvie}
            style={({ pressed }) => [styles.envie, pressed && styles.appuyee]}
          >
            <Icone role="ajouter" taille={ENVIE.icone} cadre={ENVIE.icone} />
            <Text style={styles.lien}>{ENVIE.mot}</Text>
          </Pressable>
        )}
      </View>
      {phrase !== '' && <PhraseDeLIA texte={phrase} style={styles.phrase} />}
    </View>
  );
}

const { typo } = FAMILLE_IA;

const styles = StyleSheet.create({
  dOu: { ...typo.dOuCaPart, color: COULEURS.action },
  soutenu: { color: COULEURS.appui },
  gris: { color: COULEURS.texteSecondaire },

  couverture: { justifyContent: 'flex-end', overflow: 'hidden', backgroundColor: COULEURS.fondSansImage },
  initiale: { ...DESSINE, margin: ESPACES.tresPetit, fontFamily: POLICES.titre500, color: COULEURS.filetPuce },

  bloc: { gap: ESPACES.moyen },
  livre: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: FAMILLE_IA.pageAuteur.ecartCouverture,
  },
  textes: { flex: 1, minWidth: '40%', gap: ESPACES.minuscule },
  titre: { ...typo.titreDuModele, color: COULEURS.textePrincipal },
  detail: { ...typo.auteurDeLaPage, color: COULEURS.texteSecondaire },
  envie: { flexDirection: 'row', alignItems: 'center', gap: ENVIE.ecartIcone, minHeight: EN_TETE.zoneTactile },
  appuyee: { opacity: ENVIE.opaciteAuToucher },
  lien: { ...TYPO.lienNaissance, ...SOULIGNEMENT_LIEN, color: ROLES.lien },
  phrase: { ...TYPO.pourquoi, color: COULEURS.texteCourant },
});
