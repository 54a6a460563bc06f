import { StyleSheet, View } from 'react-native';
import { BoutonContour, BoutonPlein } from '../design/controls/buttons';
import { useTexteAgrandi } from '../design/controls/large-print';
import { Icone } from '../design/icons/Icone';
import { CARTE_DU_FIL, DECOUVRIR, ETAGERE_DU_JOUR, FAMILLE_IA } from '../design/layout/suggestions';
import { SectionAFilet } from '../design/pieces/SectionAFilet';
import { Text } from '../design/pieces/Text';
import { Repli } from '../design/pieces/text-pieces';
import { COULEURS } from '../design/tokens/colours';
import { BOUTONS } from '../design/tokens/controls';
import { ESPACES, MESURES } from '../design/tokens/spacing';
import { TYPO } from '../design/tokens/type';
import { LignesDeFaits } from '../library/pieces/record-pieces';
import { joindre, net } from '../store/rules/texts';
import { EtagereDuJour } from './EtagereDuJour';
import { MOTS_DE_DECOUVRIR, precisionDeLaDecouverte } from './rules/day';
import { lignesDInformationsDeLaDecouverte, sourceDeLaDecouverte } from './rules/discovery-page';
import { MOTS_DU_FIL, pucesDeLUnivers } from './rules/universe';
import type { DecouverteAMontrer, DecouverteOuverte } from './rules/verified-books';
import { PhraseDeLIA } from './SigneIA';
import { CouvertureDeLaFamille, LigneDOuCaPart } from './suggestion-pieces';
import { PucesDeLUnivers } from './universe-pieces';

const { page, typo } = FAMILLE_IA;

const TITRE = { role: 'heading', 'aria-level': 2 } as const;

type Livre = { livre: DecouverteAMontrer & { genre?: string } };

export function TeteDuLivreDuJour({ livre, dOu }: Livre & { dOu: string }) {
  const auteur = joindre([livre.auteur, livre.genre]);
  return (
    <View style={styles.teteDuJour}>
      <EtagereDuJour grande livre={livre} largeur={ETAGERE_DU_JOUR.tailles.page} />
      <View style={styles.textes}>
        <LigneDOuCaPart texte={dOu} style={styles.centre} />
        <Text {...TITRE} style={[styles.titreDuJour, styles.centre]}>
          {livre.titre}
        </Text>
        {auteur !== '' && <Text style={[styles.auteur, styles.centre]}>{auteur}</Text>}
      </View>
    </View>
  );
}

export function TeteDUnResultat({ livre, dOu }: Livre & { dOu: string }) {
  const enColonne = useTexteAgrandi();
  return (
    <View style={[styles.teteDUnResultat, !enColonne && styles.coteACote]}>
      <CouvertureDeLaFamille livre={livre} largeur={page.couverture} />
      <View style={[styles.textes, !enColonne && styles.partEgale]}>
        <LigneDOuCaPart texte={dOu} />
        <Text {...TITRE} style={styles.titre}>
          {livre.titre}
        </Text>
        {[livre.auteur, precisionDeLaDecouverte(livre)].filter(Boolean).map((ligne) => (
          <Text key={ligne} style={styles.auteur}>
            {ligne}
          </Text>
        ))}
      </View>
    </View>
  );
}

export function RaisonDeLaDecouverte({ livre }: Livre) {
  return livre.lien ? (
    <PhraseDeLIA texte={livre.lien} style={styles.raison} styleDuBloc={styles.avantLaRaison} />
  ) : null;
}

interface ProprietesDesGestes {
  livre: DecouverteAMontrer & Partial<Pick<DecouverteOuverte, 'chezToi' | 'ecartee'>>;
  onEnvie: () => void;
  onOuLeTrouver: () => void;
  onPasPourMoi: () => void;
}

export function GestesDeLaDecouverte({ livre, onEnvie, onOuLeTrouver, onPasPourMoi }: ProprietesDesGestes) {
  const enColonne = useTexteAgrandi();
  const moitie = !enColonne && styles.moitie;
  const ouIlEst = livre.chezToi ? MOTS_DU_FIL.dansMesLivres : livre.enEnvie ? MOTS_DU_FIL.dansMesEnvies : null;
  return (
    <View style={styles.gestes}>
      {!ouIlEst && <BoutonPlein picto="envies" libelle={MOTS_DE_DECOUVRIR.ajouter} onPress={onEnvie} />}
      <View style={[styles.paire, !enColonne && styles.coteACote]}>
        {ouIlEst && (
          <View accessible role="note" aria-label={ouIlEst} style={[styles.ouIlEst, moitie]}>
            <Icone
              role="coche"
              taille={DECOUVRIR.note.icone}
              cadre={DECOUVRIR.note.icone}
              couleur={COULEURS.texteSecondaire}
            />
            <Text style={styles.texteDOuIlEst}>{ouIlEst}</Text>
          </View>
        )}
        <BoutonContour picto="lieu" libelle={MOTS_DE_DECOUVRIR.ouLeTrouver} onPress={onOuLeTrouver} style={moitie} />
        {!ouIlEst && !livre.ecartee && (
          <BoutonContour
            libelle={MOTS_DE_DECOUVRIR.pasPourMoi}
            accessibilityHint={`Écarter ${livre.titre}`}
            onPress={onPasPourMoi}
            style={moitie}
          />
        )}
      </View>
    </View>
  );
}

/** What the catalogues say of the book. */
export function NoticeDeLaDecouverte({ livre }: Livre) {
  const lignes = lignesDInformationsDeLaDecouverte(livre);
  return (
    <>
      {net(livre.resume) !== '' && (
        <>
          <SectionAFilet>{MOTS_DU_FIL.leLivre.toLocaleUpperCase('fr')}</SectionAFilet>
          <Repli texte={livre.resume} style={styles.resume} />
        </>
      )}
      {lignes.length > 0 && (
        <>
          <SectionAFilet>{MOTS_DU_FIL.informations.toLocaleUpperCase('fr')}</SectionAFilet>
          <LignesDeFaits lignes={lignes} />
          <Text style={styles.source}>{sourceDeLaDecouverte(livre)}</Text>
        </>
      )}
    </>
  );
}

export function UniversDuMatin({ livre, univers }: Livre & { univers: readonly string[] }) {
  const puces = pucesDeLUnivers(univers, livre.traits.length > 0 ? livre.traits : null);
  if (puces.length === 0) return null;
  return (
    <>
      <SectionAFilet>{MOTS_DU_FIL.tonUniversCeMatin.toLocaleUpperCase('fr')}</SectionAFilet>
      <PucesDeLUnivers puces={puces} />
      <Text style={styles.piedDeLUnivers}>{MOTS_DU_FIL.piedDeLUnivers}</Text>
    </>
  );
}

/** What leaves the phone for a discovery. */
export function NoteDesIdees({ texte }: { texte: string }) {
  return (
    <View style={styles.note}>
      <Icone
        role="info"
        taille={DECOUVRIR.note.icone}
        cadre={DECOUVRIR.note.icone}
        couleur={COULEURS.texteSecondaire}
      />
      <Text style={styles.texteDeLaNote}>{texte}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  teteDuJour: {
    gap: CARTE_DU_FIL.page.avantLesTextes,
    paddingTop: CARTE_DU_FIL.page.au_dessus,
    paddingBottom: CARTE_DU_FIL.page.au_dessous,
  },
  teteDUnResultat: { gap: page.ecartCouverture, paddingTop: page.haut },
  coteACote: { flexDirection: 'row' },
  partEgale: { flex: 1 },
  textes: { justifyContent: 'center', gap: page.ecartTextes },
  centre: { textAlign: 'center' },
  titreDuJour: { ...CARTE_DU_FIL.page.titre, color: COULEURS.textePrincipal },
  titre: { ...typo.titreDeLaPage, color: COULEURS.textePrincipal },
  auteur: { ...typo.auteurDeLaPage, color: COULEURS.texteSecondaire },

  avantLaRaison: { marginTop: page.avantLaRaison },
  raison: { ...typo.raison, color: COULEURS.texteCourant },

  gestes: { marginTop: page.avantLeBouton, gap: page.sousLeBouton },
  paire: { gap: page.ecartDesBoutons },
  moitie: { flex: 1, paddingHorizontal: ESPACES.petit },
  ouIlEst: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: ESPACES.petit,
    minHeight: BOUTONS.primaire.hauteur,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: BOUTONS.primaire.rayon,
  },
  texteDOuIlEst: { ...typo.bouton, flexShrink: 1, color: COULEURS.texteSecondaire },

  resume: { ...typo.resume, color: COULEURS.texteCourant },
  source: { ...typo.sourceEnCapitales, marginTop: ESPACES.petit, color: COULEURS.texteSecondaire },
  piedDeLUnivers: { ...typo.pied, marginTop: FAMILLE_IA.puce.sousLesPuces, color: COULEURS.texteSecondaire },

  note: {
    flexDirection: 'row',
    gap: DECOUVRIR.note.ecart,
    marginTop: DECOUVRIR.note.haut,
    paddingTop: DECOUVRIR.note.haut,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.bordure,
  },
  texteDeLaNote: { ...TYPO.noteDesIdees, flex: 1, color: COULEURS.texteSecondaire },
});
