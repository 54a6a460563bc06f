import { StyleSheet, View } from 'react-native';
import { DESSINE } from '../../design/controls/large-print';
import { PETITES_CAPITALES } from '../../design/layout/figures';
import { CARTES_DE_LA_CARTOGRAPHIE } from '../../design/layout/statistics';
import { Couverture, type LivreACouvrir } from '../../design/pieces/cover';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { jambagesDeLiterata, POLICES } from '../../design/tokens/type';
import { SIGNES_DES_TRACES } from '../../notebook/rules/traces';
import { corpsQuiTient } from '../../sharing/rules/text-cut';
import type { Bloc } from '../rules/statistics-plan';
import { Ecrit, LegendeDeCarte, NomEtCompte, Rangees, useGabarit } from './card-pieces';
import { useCitationCoupee } from './quotation';
import { Barre, Echantillon, ENCRE, MOTS_DES_LEGENDES, SABLE } from './shapes';

const CARTES = CARTES_DE_LA_CARTOGRAPHIE;

export function Chiffres({ chiffres }: { chiffres: Bloc<'chiffres'> }) {
  const { mesures, k, largeur } = useGabarit();
  const { ecart, ecartLibelle } = CARTES.chiffres;
  // With more air than the gap alone, or "130 h" and "15" would read as one figure.
  const part = (largeur / k + ecart) / chiffres.length - 3 * ecart;
  const filet = CARTES.filet * k;
  // A figure that had to shrink stands on the line of the others.
  const ligne = { height: mesures.chiffre * CARTES.interligne.titre * k };
  return (
    <View
      style={[
        styles.chiffres,
        { gap: ecart * k, paddingVertical: mesures.padChiffres * k, borderTopWidth: filet, borderBottomWidth: filet },
      ]}
    >
      {chiffres.map(({ valeur, libelle, cuivre }) => (
        <View key={libelle} style={[styles.plein, { gap: ecartLibelle * k }]}>
          <View style={[styles.enBas, ligne]}>
            <Ecrit
              corps={corpsQuiTient(valeur, mesures.chiffre, part, 1)}
              police="titre500"
              ligne="titre"
              couleur={cuivre ? ROLES.signal : ENCRE}
            >
              {valeur}
            </Ecrit>
          </View>
          <Ecrit gris>{libelle}</Ecrit>
        </View>
      ))}
    </View>
  );
}

export function LegendeDesLignes() {
  const { k } = useGabarit();
  const trait = (couleur: string) => (
    <Echantillon couleur={couleur} largeur={CARTES.legende.trait * k} hauteur={CARTES.legende.epaisseur * k} />
  );
  return (
    <LegendeDeCarte
      cles={[
        [MOTS_DES_LEGENDES.lus, trait(ENCRE)],
        [MOTS_DES_LEGENDES.pasEncoreLus, trait(SABLE)],
      ]}
    />
  );
}

export function LignesDeLaCarte({ lignes }: { lignes: Bloc<'lignes'> }) {
  const { mesures, k } = useGabarit();
  return (
    <Rangees>
      {lignes.map((ligne) => (
        <View key={ligne.cle} style={[styles.ligne, { gap: CARTES.ecartDansLaLigne * k }]}>
          <Ecrit gris style={{ width: mesures.nom * k }}>
            {ligne.nom}
          </Ecrit>
          <Barre parts={ligne} hauteur={CARTES.barre * k} style={styles.piste} />
          <Ecrit style={[styles.compte, { width: mesures.compte * k }]}>{ligne.compte}</Ecrit>
        </View>
      ))}
    </Rangees>
  );
}

export function Langues({ langues }: { langues: Bloc<'langues'> }) {
  const { mesures, k } = useGabarit();
  const { langue: grossie, sousLaLangue, barreDeLangue } = CARTES.dessins;
  return (
    <Rangees>
      {langues.map((langue) => (
        <View key={langue.cle} style={{ gap: sousLaLangue * k }}>
          <NomEtCompte
            police="titre500"
            ligne="auteurs"
            corps={mesures.texte * grossie}
            apres={langue.francais !== '' && <Ecrit gris>{langue.francais}</Ecrit>}
            compte={langue.compte}
          >
            {langue.nom}
          </NomEtCompte>
          <Barre parts={langue} hauteur={barreDeLangue * k} />
        </View>
      ))}
    </Rangees>
  );
}

interface ProprietesDuLivre {
  textes: Bloc<'livre'>;
  livre?: LivreACouvrir | null;
  /** A quotation follows: the book leaves it room. */
  cite: boolean;
}

export function LeLivre({ textes: { titre, auteurs, precision }, livre, cite }: ProprietesDuLivre) {
  const { mesures, format, k } = useGabarit();
  const { ecart, ecartTextes, rayon } = CARTES.livre;
  const largeur = (cite ? CARTES.citation[format] : mesures).couverture * k;
  const enColonne = mesures.livreEnColonne && !cite;
  const jambages = jambagesDeLiterata(mesures.titreDuLivre * k, CARTES.interligne.titre);
  return (
    <View
      style={{
        flexDirection: enColonne ? 'column' : 'row',
        alignItems: cite ? 'flex-end' : 'flex-start',
        gap: ecart * k,
      }}
    >
      {livre && (
        <View style={[styles.couverture, { borderRadius: rayon * k }]}>
          <Couverture
            livre={livre}
            largeur={largeur}
            avecTitre={false}
            initiale={{ corps: largeur / 4, marge: largeur / 12 }}
          />
        </View>
      )}
      <View style={[enColonne ? styles.enLargeur : styles.plein, { gap: ecartTextes * k }]}>
        <Ecrit
          corps={mesures.titreDuLivre}
          police="titre500"
          ligne="titre"
          numberOfLines={cite ? 3 : undefined}
          style={{ paddingBottom: jambages }}
        >
          {titre}
        </Ecrit>
        {auteurs !== '' && (
          <Ecrit gris corps={mesures.auteursDuLivre} ligne="auteurs" numberOfLines={cite ? 2 : undefined}>
            {auteurs}
          </Ecrit>
        )}
        <Ecrit corps={mesures.auteursDuLivre} police="texte600" couleur={ROLES.signal}>
          {precision}
        </Ecrit>
      </View>
    </View>
  );
}

export function CitationDeCarte({ citation: { texte, lignes, page } }: { citation: Bloc<'citation'> }) {
  const { format, k } = useGabarit();
  const { interligne, filet, retrait, avant, avantLaPage } = CARTES.citation;
  const fontSize = CARTES.citation[format].corps * k;
  const style = [styles.citation, { fontSize, lineHeight: fontSize * interligne }];
  const { element } = useCitationCoupee({ texte, max: lignes, style, allowFontScaling: false });
  return (
    <View style={{ gap: avantLaPage * k, marginTop: avant * k }}>
      <View style={[styles.filet, { borderLeftWidth: filet * k, paddingLeft: retrait * k }]}>{element}</View>
      {page !== '' && (
        <Ecrit gris style={{ marginLeft: (filet + retrait) * k }}>
          {page}
        </Ecrit>
      )}
    </View>
  );
}

export function LaTrace({ trace: { citation, texte, reference } }: { trace: Bloc<'trace'> }) {
  const { k } = useGabarit();
  const { trace } = CARTES;
  const cadre = {
    gap: trace.ecart * k,
    paddingVertical: trace.padVertical * k,
    paddingHorizontal: trace.padHorizontal * k,
    borderWidth: CARTES.filet * k,
    borderRadius: trace.rayon * k,
  };
  return (
    <View style={[styles.trace, cadre]}>
      <Ecrit
        corps={trace.marque}
        police={citation ? 'lecture400' : 'marque600Italique'}
        ligne="titre"
        couleur={ROLES.marque}
        style={{ width: trace.largeurMarque * k }}
      >
        {SIGNES_DES_TRACES[citation ? 'citation' : 'note']}
      </Ecrit>
      <View style={[styles.plein, { gap: trace.hautDeLaReference * k }]}>
        <Ecrit
          corps={trace.corps}
          police="lecture400"
          couleur={COULEURS.texteCourant}
          style={{ lineHeight: trace.corps * trace.interligne * k }}
        >
          {texte}
        </Ecrit>
        {reference !== '' && (
          <Ecrit gris corps={trace.reference} police="titre500" style={styles.reference}>
            {reference}
          </Ecrit>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  plein: { flex: 1 },
  enLargeur: { alignSelf: 'stretch' },
  enBas: { justifyContent: 'flex-end' },
  chiffres: { flexDirection: 'row', borderColor: COULEURS.bordure },
  ligne: { flexDirection: 'row', alignItems: 'center' },
  piste: { flex: 1, backgroundColor: COULEURS.bordure },
  compte: { textAlign: 'right' },
  couverture: { overflow: 'hidden' },
  filet: { borderLeftColor: ENCRE },
  citation: { ...DESSINE, fontFamily: POLICES.titre400Italique, color: ENCRE },
  trace: { flexDirection: 'row', borderColor: COULEURS.filetNote, backgroundColor: COULEURS.fondNote },
  reference: { fontVariant: PETITES_CAPITALES },
});
