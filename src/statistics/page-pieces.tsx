import type { ReactNode } from 'react';
import { StyleSheet, type TextStyle, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { Icone } from '../design/icons/Icone';
import { CHIFFRES_ALIGNES } from '../design/layout/figures';
import { CARTES_DE_LA_CARTOGRAPHIE, CARTOGRAPHIE } from '../design/layout/statistics';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { TitreQuiTient } from '../design/pieces/TitreQuiTient';
import { COULEURS } from '../design/tokens/colours';
import { ESPACES, MESURES } from '../design/tokens/spacing';
import { POLICES, TYPO } from '../design/tokens/type';
import { Echantillon, ENCRE, MOTS_DES_LEGENDES, SABLE } from './drawings/shapes';
import type { LivresDeLaVue } from './rules/distributions';
import type { Detail } from './rules/views-and-titles';

const VOIR_LE_DETAIL = 'Voir le détail';

/** What a page is given that spreads the books of the view over countries, genres or years. */
export interface ProprietesDUnePage extends LivresDeLaVue {
  largeurDePage: number;
  onVoirTout: (quoi: Detail) => void;
}

/** These pages are dense: they give way to large print sooner than the others. */
export function useGrandsCaracteres(): boolean {
  return useWindowDimensions().fontScale >= CARTOGRAPHIE.texteAgrandi;
}

/** A row that takes its share of the page's free height, up to `max` for texts of the usual size. */
export function useRangeeSouple(min: number, max: number): ViewStyle {
  const { fontScale } = useWindowDimensions();
  return { flexGrow: 1, minHeight: min, maxHeight: useGrandsCaracteres() ? undefined : max * Math.max(1, fontScale) };
}

/** One element for a screen reader, which says this in place of what it holds. */
export function dUnSeulTenant(dit: string) {
  return { accessible: true, role: 'group', 'aria-label': dit } as const;
}

export function enLiterata(corps: number, interligne: number = CARTES_DE_LA_CARTOGRAPHIE.interligne.titre): TextStyle {
  return { fontFamily: POLICES.titre500, fontSize: corps, lineHeight: Math.round(corps * interligne), color: ENCRE };
}

export function Reponse({ texte }: { texte: string }) {
  return texte === '' ? null : <TitreQuiTient style={styles.reponse}>{texte}</TitreQuiTient>;
}

/** Only for the eye: each row and each drawing says its own meaning. */
export function Legende({ style, children }: { style?: ViewStyle; children: ReactNode }) {
  return (
    <View aria-hidden style={[styles.legende, style]}>
      {children}
    </View>
  );
}

export function Cle({ mot, children }: { mot: string; children?: ReactNode }) {
  return (
    <View style={styles.cle}>
      {children}
      <Text style={[STYLES_DES_PAGES.petit, styles.mot]}>{mot}</Text>
    </View>
  );
}

export function Pave({ couleur }: { couleur: string }) {
  return <Echantillon couleur={couleur} largeur={legende.largeur} hauteur={legende.hauteur} />;
}

export function LegendeDesBarres() {
  return (
    <Legende>
      <Cle mot={MOTS_DES_LEGENDES.lus}>
        <Pave couleur={ENCRE} />
      </Cle>
      <Cle mot={MOTS_DES_LEGENDES.pasEncoreLus}>
        <Pave couleur={SABLE} />
      </Cle>
    </Legende>
  );
}

export function ChevronDuDetail({
  couleur,
  cadre = CARTOGRAPHIE.detail.chevron,
}: {
  couleur?: string;
  cadre?: number;
}) {
  return <Icone role="suivant" couleur={couleur} cadre={cadre} />;
}

export function BasDePage({ lignes = [], onVoirLeDetail }: { lignes?: readonly string[]; onVoirLeDetail: () => void }) {
  return (
    <View style={[styles.bas, useGrandsCaracteres() && styles.basEnColonne]}>
      <View style={styles.lignes}>
        {lignes.map((ligne) => (
          <Text key={ligne} style={STYLES_DES_PAGES.petit}>
            {ligne}
          </Text>
        ))}
      </View>
      <Pressable role="button" aria-label={VOIR_LE_DETAIL} onPress={onVoirLeDetail} style={styles.zone}>
        {({ pressed }) => (
          <View style={[styles.pilule, pressed && STYLES_DES_PAGES.appuye]}>
            <Text style={styles.voir}>{VOIR_LE_DETAIL}</Text>
            <ChevronDuDetail couleur={ENCRE} cadre={voirLeDetail.chevron} />
          </View>
        )}
      </Pressable>
    </View>
  );
}

const { reponse, voirLeDetail, corps } = CARTOGRAPHIE;
const { legende } = CARTOGRAPHIE.detail;

/** What the pages have in common. */
export const STYLES_DES_PAGES = StyleSheet.create({
  souple: { flexGrow: 1 },
  sansLegende: { marginTop: ESPACES.petit },
  filet: { borderBottomWidth: MESURES.filet, borderBottomColor: COULEURS.bordure },
  appuye: { backgroundColor: COULEURS.fondAppui },
  surUneBase: { flexDirection: 'row', alignItems: 'baseline', gap: ESPACES.petit },
  nom: { flexShrink: 1, fontFamily: POLICES.texte400, fontSize: corps, color: ENCRE },
  nombre: {
    flexShrink: 0,
    minWidth: CARTOGRAPHIE.detail.nombre,
    marginLeft: 'auto',
    fontFamily: POLICES.texte700,
    fontSize: corps,
    fontVariant: CHIFFRES_ALIGNES,
    color: ENCRE,
    textAlign: 'right',
  },
  petit: { ...TYPO.libelleChiffre, color: COULEURS.texteSecondaire },
  note: { ...TYPO.couvertureCartographie, marginTop: ESPACES.moyen, color: COULEURS.texteSecondaire },
});

const styles = StyleSheet.create({
  reponse: { ...enLiterata(reponse.corps), lineHeight: reponse.ligne, marginTop: reponse.haut },
  legende: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: legende.entre,
    rowGap: ESPACES.tresPetit,
    marginVertical: ESPACES.petit,
  },
  cle: { flexDirection: 'row', alignItems: 'center', gap: legende.ecart, maxWidth: '100%' },
  mot: { flexShrink: 1 },
  bas: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: ESPACES.moyen,
    marginTop: 'auto',
    paddingTop: voirLeDetail.basDePage,
  },
  basEnColonne: { flexDirection: 'column', alignItems: 'flex-start' },
  lignes: { flexGrow: 1, flexShrink: 1, gap: ESPACES.minuscule, maxWidth: '100%' },
  zone: { justifyContent: 'center', minHeight: voirLeDetail.zone },
  pilule: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: voirLeDetail.ecart,
    minHeight: voirLeDetail.hauteur,
    paddingHorizontal: voirLeDetail.marge,
    borderWidth: MESURES.filet,
    borderColor: ENCRE,
    borderRadius: voirLeDetail.rayon,
  },
  voir: { ...TYPO.libelleBouton, color: ENCRE },
});
