import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { BoutonContour, BoutonPlein } from '../../design/controls/buttons';
import { useRetourAndroid } from '../../design/controls/motion';
import { useGeste } from '../../design/controls/useGeste';
import { CONNEXION } from '../../design/layout/first-launch';
import { Alerte } from '../../design/pieces/messages';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { useSessionOccupee } from '../backup/backup-hooks';
import { commencerLaSauvegarde, type DebutDeLaSauvegarde } from '../backup/engine';
import { MOTS_DU_COMPTE } from '../rules/account-words';
import { MOTS_DU_RETOUR, phraseDuRetourArrete } from '../rules/backup/return';
import { MOTS_DE_LA_SAUVEGARDE } from '../rules/backup/state-words';
import { MOTS_DES_TROIS_CHEMINS } from '../rules/first-launch';
import { LienCentre } from './LienCentre';
import { BLOCS, PageCentree, TEXTES, Titre } from './PageCentree';
import { PageDAttente } from './progress';

interface ProprietesDeLAttente {
  /** The reader came for a library: if there is none, theirs only leaves once they say so. */
  aConfirmer?: boolean;
  onReponse: (debut: DebutDeLaSauvegarde) => void;
}

/** Asks the relay, once, whether the account holds a library. There is no way back meanwhile. */
export function AttenteDuRelais({ aConfirmer = false, onReponse }: ProprietesDeLAttente) {
  const repondre = useGeste(onReponse);
  useRetourAndroid(() => {});
  useSessionOccupee();
  useEffect(() => {
    let attendue = true;
    commencerLaSauvegarde({ aConfirmer }).then((debut) => attendue && repondre(debut));
    return () => {
      attendue = false;
    };
  }, [aConfirmer, repondre]);
  return <PageDAttente message={MOTS_DE_LA_SAUVEGARDE.titreEnCours} />;
}

interface ProprietesDeLArret {
  raison: string;
  message?: string;
  libelleRevenir: string;
  onReessayer: () => void;
  onRevenir: () => void;
}

export function ElleNEstPasRevenue({ raison, message, libelleRevenir, onReessayer, onRevenir }: ProprietesDeLArret) {
  useRetourAndroid(onRevenir);
  useSessionOccupee();
  return (
    <PageCentree>
      <Titre>{MOTS_DU_RETOUR.titreArrete}</Titre>
      <Alerte
        annoncer
        texte={`${phraseDuRetourArrete(raison, message)} ${MOTS_DU_RETOUR.rienNAChange}`}
        style={BLOCS.alerte}
      />
      <BoutonPlein libelle={MOTS_DE_LA_SAUVEGARDE.reessayer} onPress={onReessayer} style={BLOCS.bouton} />
      <LienCentre libelle={libelleRevenir} onPress={onRevenir} style={BLOCS.lien} />
    </PageCentree>
  );
}

interface ProprietesDeLAbsence {
  adresse: string;
  onCreer: () => void;
  onAutreAdresse: () => void;
}

/** From the settings: the reader said that they have an account, and this address has none. */
export function AucunCompte(proprietes: ProprietesDeLAbsence) {
  const { titreAucunCompte: titre, phraseAucunCompte: phrase, creer, autreAdresse } = MOTS_DU_COMPTE;
  return <RienACetteAdresse {...proprietes} mots={{ titre, phrase, creer, autreAdresse }} />;
}

/** At the first launch: the reader came for a library, which may still be in a file. */
export function AucuneBibliotheque({
  onDepuisUnFichier,
  ...proprietes
}: ProprietesDeLAbsence & { onDepuisUnFichier: () => void }) {
  const { titreAucune: titre, phraseAucune: phrase, creer, autreAdresse } = MOTS_DES_TROIS_CHEMINS;
  return (
    <RienACetteAdresse {...proprietes} mots={{ titre, phrase, creer, autreAdresse }}>
      <LienCentre
        libelle={MOTS_DU_RETOUR.depuisUnFichier}
        picto="fichier"
        onPress={onDepuisUnFichier}
        style={BLOCS.lien}
      />
    </RienACetteAdresse>
  );
}

interface ProprietesDeLaPage extends ProprietesDeLAbsence {
  mots: { titre: string; phrase: string; creer: string; autreAdresse: string };
  children?: ReactNode;
}

function RienACetteAdresse({ mots, adresse, onCreer, onAutreAdresse, children }: ProprietesDeLaPage) {
  useRetourAndroid(onAutreAdresse);
  useSessionOccupee();
  return (
    <PageCentree>
      <Titre>{mots.titre}</Titre>
      {adresse !== '' && <Text style={[TEXTES.phrase, styles.adresse]}>{adresse}</Text>}
      <Text style={TEXTES.phrase}>{mots.phrase}</Text>
      <BoutonPlein libelle={mots.creer} onPress={onCreer} style={BLOCS.bouton} />
      <BoutonContour libelle={mots.autreAdresse} onPress={onAutreAdresse} style={BLOCS.autreBouton} />
      {children}
    </PageCentree>
  );
}

const styles = StyleSheet.create({
  adresse: { ...CONNEXION.typo.adresseDuCode, color: COULEURS.textePrincipal },
});
