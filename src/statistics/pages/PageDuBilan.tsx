import { StyleSheet, View } from 'react-native';
import { Icone } from '../../design/icons/Icone';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { MotsEntiers } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { STATUTS } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';
import { POLICES, TYPO } from '../../design/tokens/type';
import { corpsQuiTient } from '../../sharing/rules/text-cut';
import { nombreLisible } from '../../store/rules/texts';
import { ENCRE, SABLE } from '../drawings/shapes';
import {
  ChevronDuDetail,
  enLiterata,
  Pave,
  STYLES_DES_PAGES,
  useGrandsCaracteres,
  useRangeeSouple,
} from '../page-pieces';
import { desLivres } from '../rules/counting';
import type { ModeleDuBilan, Porte, StatutDuBilan } from '../rules/summary';
import { Conduite, RangeeDuDetail } from './rows';
import { LesDos, LesDosTitres } from './spines';

const { bilan } = CARTOGRAPHIE;
const { porte } = bilan;

interface Proprietes {
  page: ModeleDuBilan;
  largeurDePage: number;
  onOuvrirStatut: (cle: string, libelle: string) => void;
  onAllerVers: (vers: Porte['vers']) => void;
  onOuvrirLivre: (id: string) => void;
}

export function PageDuBilan({ page, largeurDePage, onOuvrirStatut, onAllerVers, onOuvrirLivre }: Proprietes) {
  const { grand, dos, dosTitres, statuts, portes } = page;
  const grands = useGrandsCaracteres();
  return (
    <>
      {grand && (
        <View style={[styles.grand, grands && styles.enColonne]}>
          <MotsEntiers style={styles.chiffre}>{grand.valeur}</MotsEntiers>
          <Text style={styles.libelle}>{grand.libelle}</Text>
        </View>
      )}
      {dos && <LesDos dos={dos} largeur={largeurDePage} />}
      {dosTitres && <LesDosTitres livres={dosTitres} largeur={largeurDePage} onOuvrirLivre={onOuvrirLivre} />}
      <Phrase texte={page.phrase} />
      <View style={styles.statuts}>
        <Phrase texte={page.sansLu} />
        {statuts?.map((statut) => {
          const { cle, libelle, ouvre } = statut;
          return (
            <LigneDeStatut
              key={libelle}
              statut={statut}
              onPress={ouvre && cle ? () => onOuvrirStatut(cle, libelle) : undefined}
            />
          );
        })}
        <Phrase texte={page.zeros} />
      </View>
      {portes.length > 0 && <Portes portes={portes} largeur={largeurDePage} onAllerVers={onAllerVers} />}
      {page.notePays !== '' && <Text style={STYLES_DES_PAGES.note}>{page.notePays}</Text>}
    </>
  );
}

function Phrase({ texte }: { texte: string }) {
  return texte === '' ? null : <Text style={styles.phrase}>{texte}</Text>;
}

function LigneDeStatut({ statut, onPress }: { statut: StatutDuBilan; onPress?: () => void }) {
  const { cle, libelle, combien, pave, retrait } = statut;
  const picto = STATUTS[cle ?? '']?.picto;
  const souple = useRangeeSouple(bilan.statut.min, bilan.statut.max);
  return (
    <RangeeDuDetail
      dit={`${libelle}, ${desLivres(combien)}`}
      onPress={onPress}
      style={[souple, retrait && styles.retrait]}
    >
      {pave ? (
        <Pave couleur={pave === 'encre' ? ENCRE : SABLE} />
      ) : (
        picto && <Icone role={picto} couleur={ENCRE} cadre={bilan.statut.picto} />
      )}
      <Text style={[STYLES_DES_PAGES.nom, !retrait && styles.enTete]}>{libelle}</Text>
      <Conduite />
      <Text style={STYLES_DES_PAGES.nombre}>{nombreLisible(combien)}</Text>
      {!onPress && <View style={styles.sansChevron} />}
    </RangeeDuDetail>
  );
}

function Portes({
  portes,
  largeur,
  onAllerVers,
}: Pick<Proprietes, 'onAllerVers'> & { portes: readonly Porte[]; largeur: number }) {
  const grands = useGrandsCaracteres();
  const dedans =
    (largeur + porte.ecart) / (grands ? 1 : portes.length) - porte.ecart - 2 * porte.padding - porte.chevron;
  return (
    <View style={[styles.portes, grands && styles.portesEmpilees]}>
      {portes.map(({ cle, vers, valeur, libelle, dit }) => (
        <Pressable
          key={cle}
          role="button"
          aria-label={dit}
          onPress={() => onAllerVers(vers)}
          style={({ pressed }) => [styles.porte, !grands && styles.coteACote, pressed && STYLES_DES_PAGES.appuye]}
        >
          <View style={styles.coin}>
            <ChevronDuDetail cadre={porte.chevron} />
          </View>
          <Text style={enLiterata(corpsQuiTient(valeur, porte.valeur, dedans, 1))}>{valeur}</Text>
          <Text style={STYLES_DES_PAGES.petit}>{libelle}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grand: { ...STYLES_DES_PAGES.surUneBase, gap: CARTOGRAPHIE.ecartChiffreLibelle, marginTop: bilan.sousLeTitre },
  enColonne: { flexDirection: 'column', alignItems: 'stretch', gap: 0 },
  chiffre: enLiterata(bilan.chiffre),
  libelle: { ...TYPO.libelleGrandChiffre, flexShrink: 1, color: COULEURS.texteCourant },
  phrase: { ...TYPO.phraseCartographie, marginTop: bilan.avantLaPhrase, color: COULEURS.texteCourant },
  statuts: { flexGrow: 1, marginTop: bilan.avantLesStatuts },
  retrait: { paddingLeft: bilan.statut.retrait },
  enTete: { fontFamily: POLICES.texte600 },
  sansChevron: { width: CARTOGRAPHIE.detail.chevron },
  portes: { flexDirection: 'row', gap: porte.ecart, marginTop: porte.haut },
  portesEmpilees: { flexDirection: 'column' },
  porte: {
    justifyContent: 'flex-end',
    minHeight: porte.hauteur,
    padding: porte.padding,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: porte.rayon,
    backgroundColor: COULEURS.fondCarte,
  },
  coteACote: { flex: 1 },
  coin: { position: 'absolute', top: porte.padding / 2, right: porte.padding / 2 },
});
