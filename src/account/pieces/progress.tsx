import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ChargementG, PiedDeMarque } from '../../design/brand/marks';
import { Icone } from '../../design/icons/Icone';
import { SAUVEGARDE_EN_LIGNE } from '../../design/layout/first-launch';
import { PAGE } from '../../design/pages/page-frame';
import { RegionVivante } from '../../design/pieces/live-regions';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';
import { enPhrases } from '../../store/rules/texts';
import { type LigneDAvancement, MOTS_DE_LA_SAUVEGARDE } from '../rules/backup/state-words';
import { BLOCS, PageCentree, TEXTES, Titre } from './PageCentree';

const { premiere: PREMIERE, pastille: PASTILLE, typo } = SAUVEGARDE_EN_LIGNE;

/** The loading mark alone on its page. */
export function PageDAttente({ message }: { message: string }) {
  return (
    <View style={[PAGE.ecran, styles.centre]}>
      <ChargementG hauteur={PREMIERE.g} message={message} />
    </View>
  );
}

function Marque({ etat }: Pick<LigneDAvancement, 'etat'>) {
  if (etat === 'fait') {
    return <Icone role="coche" couleur={COULEURS.validation} taille={PREMIERE.marque} cadre={PREMIERE.marque} />;
  }
  return (
    <View style={[styles.marque, styles.centre]}>
      <View style={[styles.point, etat === 'en-cours' ? styles.plein : styles.creux]} />
    </View>
  );
}

export function LignesDAvancement({ lignes }: { lignes: readonly LigneDAvancement[] }) {
  return (
    <RegionVivante
      role="list"
      // An iPhone would never stop saying how many have left.
      texte={enPhrases(lignes.filter(({ etat }) => etat === 'fait').map(({ texte }) => texte))}
      style={styles.lignes}
    >
      {lignes.map(({ etat, texte }, rang) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a line keeps its place while its words change.
        <View key={rang} role="listitem" style={styles.ligne}>
          <Marque etat={etat} />
          <Text style={[styles.texte, etat === 'a-venir' && styles.aVenir]}>{texte}</Text>
        </View>
      ))}
    </RegionVivante>
  );
}

interface ProprietesDeLaRoute {
  titre: string;
  phrase?: string;
  lignes: readonly LigneDAvancement[];
  note?: string;
}

/** A library on its way, in one direction or the other. */
export function PageEnRoute({ titre, phrase = '', lignes, note = '' }: ProprietesDeLaRoute) {
  return (
    <PageCentree>
      <ChargementG hauteur={PREMIERE.g} message={titre} style={BLOCS.auMilieu} />
      <Titre style={styles.titreEnRoute}>{titre}</Titre>
      {phrase !== '' && <Text style={TEXTES.phrase}>{phrase}</Text>}
      <LignesDAvancement lignes={lignes} />
      {note !== '' && <Text style={[TEXTES.note, styles.note]}>{note}</Text>}
    </PageCentree>
  );
}

export function PastilleCochee({ texte, style }: { texte: string; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.pastille, style]}>
      <Icone role="coche" couleur={COULEURS.validation} taille={PASTILLE.coche} cadre={PASTILLE.coche} />
      <Text style={styles.texteDeLaPastille}>{texte}</Text>
    </View>
  );
}

interface ProprietesDeLArrivee {
  dessus?: ReactNode;
  titre: string;
  phrase: string;
  children: ReactNode;
}

/** The library has arrived. */
export function PageCEstFait({ dessus, titre, phrase, children }: ProprietesDeLArrivee) {
  return (
    <PageCentree pied={<PiedDeMarque style={styles.note} />}>
      {dessus && <View style={styles.auDessus}>{dessus}</View>}
      <PastilleCochee texte={MOTS_DE_LA_SAUVEGARDE.cEstFait} style={styles.auDessus} />
      <Titre>{titre}</Titre>
      <Text style={TEXTES.phrase}>{phrase}</Text>
      {children}
    </PageCentree>
  );
}

const styles = StyleSheet.create({
  centre: { alignItems: 'center', justifyContent: 'center' },
  titreEnRoute: { ...typo.titreEnCours, marginTop: PREMIERE.sousLeG },
  lignes: { alignSelf: 'center', minWidth: '56%', maxWidth: '100%', marginTop: PREMIERE.sousLeTitre },
  ligne: { flexDirection: 'row', alignItems: 'center', gap: PREMIERE.ecartMarque, minHeight: PREMIERE.ligne },
  marque: { width: PREMIERE.marque, height: PREMIERE.marque },
  point: { width: PREMIERE.point, height: PREMIERE.point, borderRadius: PREMIERE.point / 2 },
  plein: { backgroundColor: ROLES.chargement },
  creux: { borderWidth: MESURES.filet, borderColor: COULEURS.texteSecondaire },
  texte: { ...typo.ligne, flexShrink: 1, color: COULEURS.textePrincipal },
  aVenir: { color: COULEURS.texteSecondaire },
  note: { marginTop: PREMIERE.avantLaNote },
  pastille: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: PASTILLE.ecart,
    paddingVertical: PASTILLE.haut,
    paddingHorizontal: PASTILLE.cotes,
    borderRadius: MESURES.rayonPastille,
    backgroundColor: COULEURS.fondValidation,
  },
  texteDeLaPastille: { ...typo.pastille, color: COULEURS.textePrincipal },
  auDessus: { alignSelf: 'center', marginBottom: PASTILLE.sousLaPastille },
});
