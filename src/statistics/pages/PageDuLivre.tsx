import { StyleSheet, View } from 'react-native';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { Couverture, type LivreACouvrir } from '../../design/pieces/cover';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES } from '../../design/tokens/spacing';
import { POLICES, TYPO } from '../../design/tokens/type';
import { nomsDe } from '../../store/rules/texts';
import { useCitationCoupee } from '../drawings/quotation';
import { ENCRE } from '../drawings/shapes';
import { BasDePage, dUnSeulTenant, enLiterata, STYLES_DES_PAGES, useGrandsCaracteres } from '../page-pieces';
import type { ModeleDuLivre } from '../rules/distributions';
import { LIGNES_DE_LA_CITATION } from '../rules/measures';
import { ditDeLaCitation } from '../rules/views-and-titles';

const { livre: seul, citation: cite } = CARTOGRAPHIE;

interface Livre {
  page: ModeleDuLivre;
  /** For its cover. */
  livre: LivreACouvrir;
}

export function PageDuLivre({ page, livre, onOuvrir }: Livre & { onOuvrir: () => void }) {
  return (
    <>
      {page.citation ? (
        <PageDuLivreEtSaCitation page={page} livre={livre} citation={page.citation} />
      ) : (
        <LivreSeul page={page} livre={livre} />
      )}
      <BasDePage onVoirLeDetail={onOuvrir} />
    </>
  );
}

function PageDuLivreEtSaCitation({ citation, ...livre }: Livre & { citation: NonNullable<ModeleDuLivre['citation']> }) {
  return (
    <>
      <LivreCite {...livre} />
      <Citation {...citation} />
    </>
  );
}

function ditDuLivre({ titre, auteurs, traces, libelleDesTraces, etat }: ModeleDuLivre) {
  return dUnSeulTenant(nomsDe([titre, auteurs, `${traces} ${libelleDesTraces}`, etat]).join(', '));
}

function Libelles({ page }: Pick<Livre, 'page'>) {
  return (
    <View style={styles.libelles}>
      <Text style={styles.secondaire}>{page.libelleDesTraces}</Text>
      {page.etat !== '' && <Text style={styles.secondaire}>{page.etat}</Text>}
    </View>
  );
}

function LivreSeul({ page, livre }: Livre) {
  return (
    <View {...ditDuLivre(page)} style={styles.seul}>
      <Couverture livre={livre} largeur={seul.couverture} avecTitre={false} initiale />
      <Text style={[styles.titre, styles.centre, styles.sousLaCouverture]}>{page.titre}</Text>
      {page.auteurs !== '' && <Text style={[styles.auteurs, styles.centre]}>{page.auteurs}</Text>}
      <View style={styles.traces}>
        <Text style={styles.nombreSeul}>{page.traces}</Text>
        <Libelles page={page} />
      </View>
    </View>
  );
}

function LivreCite({ page, livre }: Livre) {
  const grands = useGrandsCaracteres();
  return (
    <View {...ditDuLivre(page)} style={[styles.cite, grands && styles.enColonne]}>
      <View style={styles.cadre}>
        <Couverture livre={livre} largeur={cite.couverture} avecTitre={false} initiale />
      </View>
      <View style={styles.libelles}>
        <Text numberOfLines={grands ? undefined : 3} style={styles.titre}>
          {page.titre}
        </Text>
        {page.auteurs !== '' && (
          <Text numberOfLines={grands ? undefined : 2} style={styles.auteurs}>
            {page.auteurs}
          </Text>
        )}
        <Text style={styles.nombreCite}>{page.traces}</Text>
        <Libelles page={page} />
      </View>
    </View>
  );
}

function Citation({ texte, page }: NonNullable<ModeleDuLivre['citation']>) {
  const { coupee, element } = useCitationCoupee({ texte, max: LIGNES_DE_LA_CITATION.page, style: styles.mots });
  return (
    <View {...dUnSeulTenant(ditDeLaCitation(coupee, page))} style={styles.citation}>
      {element}
      {page !== '' && <Text style={STYLES_DES_PAGES.petit}>{page}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  titre: { ...enLiterata(seul.titre), paddingBottom: ESPACES.minuscule },
  auteurs: { ...TYPO.precisionSousLeTitre, marginTop: ESPACES.minuscule, color: COULEURS.texteSecondaire },
  secondaire: { ...TYPO.ligneIndex, color: COULEURS.texteSecondaire },
  libelles: { flexShrink: 1 },

  seul: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingTop: seul.sousLaCouverture },
  centre: { textAlign: 'center' },
  sousLaCouverture: { marginTop: seul.sousLaCouverture },
  traces: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: seul.ecartTraces,
    marginTop: seul.avantLesTraces,
    maxWidth: '100%',
  },
  nombreSeul: enLiterata(seul.traces),

  cite: { flexDirection: 'row', alignItems: 'flex-end', gap: cite.ecart, marginTop: cite.ecart },
  enColonne: { flexDirection: 'column', alignItems: 'stretch' },
  cadre: { width: cite.couverture, height: cite.hauteur, overflow: 'hidden' },
  nombreCite: { ...enLiterata(cite.traces), marginTop: cite.avantLesTraces },
  citation: {
    gap: cite.avantLaPage,
    marginTop: cite.avant,
    paddingLeft: cite.retrait,
    borderLeftWidth: cite.filet,
    borderLeftColor: ENCRE,
  },
  mots: { fontFamily: POLICES.titre400Italique, fontSize: cite.corps, lineHeight: cite.ligne, color: ENCRE },
});
