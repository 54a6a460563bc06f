import { StyleSheet, View } from 'react-native';
import { LienSouligne } from '../design/controls/LienSouligne';
import { useLignesAuPlus } from '../design/controls/large-print';
import { DEMARRER } from '../design/layout/sessions';
import { BarreRecherche } from '../design/pages/list-header';
import { Pressable } from '../design/pieces/Pressable';
import { Text } from '../design/pieces/Text';
import { MotsEntiers } from '../design/pieces/TitreQuiTient';
import { COULEURS } from '../design/tokens/colours';
import { BAS_DE_LISTE } from '../design/tokens/controls';
import { ROLES } from '../design/tokens/roles';
import { ESPACES, MESURES } from '../design/tokens/spacing';
import { TYPO } from '../design/tokens/type';
import { useLecture } from '../store/app/useLecture';
import { chercherLivres } from '../store/books/books';
import { lecturesEnCours } from '../store/reading/readings';
import type { LivreEnBase } from '../store/rules/records';
import { joindre, nomsDe } from '../store/rules/texts';
import { ListeDeLaFeuille, TeteAvecRetour, Vignette } from './sheet-pieces';

const MOTS = {
  titre: 'Quel livre ?',
  retour: 'Retour',
  unAutre: 'Un autre livre de ta bibliothèque',
  chercher: 'Chercher un livre',
} as const;

export type VueDuDepart = 'reglage' | 'lectures' | 'bibliotheque';

interface Proprietes {
  vue: Exclude<VueDuDepart, 'reglage'>;
  choisi: string;
  recherche: string;
  onVue: (vue: VueDuDepart) => void;
  onChercher: (texte: string) => void;
  onChoisir: (livre: LivreEnBase) => void;
}

/** Which book the session is for: one of those in progress, or any other of the library. */
export function ChoixDuLivre({ vue, choisi, recherche, onVue, onChercher, onChoisir }: Proprietes) {
  const enCours = vue === 'lectures';
  const livres = useLecture(
    () => (enCours ? lecturesEnCours() : chercherLivres(recherche, 'titre', { hormis: 'En cours' })),
    [enCours, recherche],
  );
  return (
    <View style={styles.choix}>
      <TeteAvecRetour
        titre={MOTS.titre}
        retour={MOTS.retour}
        onRetour={() => onVue(enCours ? 'reglage' : 'lectures')}
      />
      {!enCours && <BarreRecherche valeur={recherche} onChanger={onChercher} placeholder={MOTS.chercher} />}
      <ListeDeLaFeuille
        key={vue}
        livres={livres}
        recherche={recherche}
        hauteur={DEMARRER.hauteurLigneLivre}
        ligne={(livre, place) => (
          <LigneLivre
            premiere={place === 0}
            livre={livre}
            choisi={enCours && livre.id === choisi}
            onPress={() => onChoisir(livre)}
          />
        )}
        style={enCours ? styles.liste : styles.listeCherchee}
      />
      {enCours && <LienSouligne libelle={MOTS.unAutre} onPress={() => onVue('bibliotheque')} />}
    </View>
  );
}

interface ProprietesDeLaLigne {
  premiere: boolean;
  livre: LivreEnBase;
  choisi: boolean;
  onPress: () => void;
}

function LigneLivre({ premiere, livre, choisi, onPress }: ProprietesDeLaLigne) {
  const uneLigne = useLignesAuPlus(1);
  const ligne = joindre([livre.auteurs.join(' & '), livre.pageAtteinte && `p. ${livre.pageAtteinte}`]);
  return (
    <Pressable
      role="radio"
      aria-checked={choisi}
      aria-label={nomsDe([livre.titre, ligne]).join(', ')}
      onPress={onPress}
      style={[styles.ligne, !premiere && styles.sousUneAutre]}
    >
      <Vignette livre={livre} largeur={DEMARRER.largeurDosLigne} />
      <View style={styles.textes}>
        <MotsEntiers numberOfLines={useLignesAuPlus(2)} style={styles.titre}>
          {livre.titre}
        </MotsEntiers>
        {ligne !== '' && (
          <Text numberOfLines={uneLigne} style={styles.precision}>
            {ligne}
          </Text>
        )}
      </View>
      <View style={[styles.rond, choisi && styles.rondChoisi]}>{choisi && <View style={styles.point} />}</View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  choix: { gap: DEMARRER.ecartRetour },
  liste: { ...BAS_DE_LISTE, maxHeight: DEMARRER.hauteurListe },
  // It keeps its height, or the field above it would move under the finger.
  listeCherchee: { ...BAS_DE_LISTE, height: DEMARRER.hauteurListe },
  ligne: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: DEMARRER.ecartLigneLivre,
    minHeight: DEMARRER.hauteurLigneLivre,
    paddingVertical: ESPACES.tresPetit,
  },
  sousUneAutre: { borderTopWidth: MESURES.filet, borderTopColor: COULEURS.bordure },
  textes: { flex: 1, gap: DEMARRER.ecartTitreLigneLivre },
  titre: { ...TYPO.titreLigneLivre, color: COULEURS.textePrincipal },
  precision: { ...TYPO.precisionLigne, color: COULEURS.texteSecondaire },
  rond: {
    alignItems: 'center',
    justifyContent: 'center',
    width: DEMARRER.rond,
    height: DEMARRER.rond,
    borderWidth: DEMARRER.traitRond,
    borderColor: COULEURS.filetPuce,
    borderRadius: DEMARRER.rond / 2,
  },
  rondChoisi: { borderColor: ROLES.choisi },
  point: {
    width: DEMARRER.pointRond,
    height: DEMARRER.pointRond,
    borderRadius: DEMARRER.pointRond / 2,
    backgroundColor: ROLES.choisi,
  },
});
