import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRetourAndroid } from '../design/controls/motion';
import { FeuilleConfirmation } from '../design/controls/sheets';
import { saisieLaissee } from '../design/controls/typed-in-sheet';
import { useGeste } from '../design/controls/useGeste';
import { useTitreDePage } from '../design/controls/useTitreDePage';
import { OutilEnTete } from '../design/pages/list-header';
import { PAGE } from '../design/pages/page-frame';
import { EnTeteDePage } from '../design/pages/page-header';
import { MenuFiche } from '../design/pages/record-menu';
import type { ActionDuMessage } from '../design/rules/message-action';
import { LIBELLES_DES_BARRES, RETOUR_DES_ETAGERES } from '../design/rules/page-labels';
import { EN_TETE } from '../design/tokens/spacing';
import { useLecture } from '../store/app/useLecture';
import {
  appliquerAToutesLesEtageres,
  chargerEtagere,
  lireLesPreferencesDesEtageres,
  modifierEtagere,
  poserLesLivresDeLEtagere,
  remettreSurLEtagere,
  retirerDeLEtagere,
  supprimerEtagere,
} from '../store/shelves/shelves';
import { EtagereVideOuverte } from './EtagereVideOuverte';
import { LivresDeLEtagere } from './LivresDeLEtagere';
import { laSuppressionDeLEtagere, messageDuRetrait } from './rules/shelf-wording';
import { FeuilleDePartageDeLEtagere } from './sharing/shelf-share-sheets';
import { FeuilleAffichage } from './shelf-choices';
import { FeuilleDeLEtagere, nomDeCetteEtagere } from './shelf-sheets';
import { useEcrireEtRelire } from './useEcrireEtRelire';

const MOTS = {
  partager: 'Partager l’étagère',
  options: 'Plus d’options',
  modifier: 'Modifier le nom et la description',
  modifierLEtagere: 'Modifier l’étagère',
  enregistrer: 'Enregistrer',
  affichage: 'Affichage',
  supprimer: 'Supprimer l’étagère',
  annuler: 'Annuler',
} as const;

export interface ProprietesDeLEtagere {
  etagereId: string;
  /** Each change reads the shelf again. */
  rafraichissement: number;
  /** The page opens on this book's row. */
  versLeLivre?: string | null;
  onArriveAuLivre: () => void;
  onRetour: () => void;
  onOuvrirLivre: (id: string, retour?: string) => void;
  onAjouterDesLivres: () => void;
  onMessage: (texte: string, action?: ActionDuMessage) => void;
  onSupprimee: () => void;
}

/** The page of one shelf. */
export function Etagere({ etagereId, rafraichissement, versLeLivre = null, ...routeur }: ProprietesDeLEtagere) {
  const ecrire = useEcrireEtRelire();
  const etagere = useLecture(() => chargerEtagere(etagereId), [etagereId, rafraichissement]);
  const { univers } = useLecture(lireLesPreferencesDesEtageres);
  const [feuille, setFeuille] = useState<'menu' | 'modifier' | 'affichage' | 'supprimer' | 'partager' | null>(() =>
    saisieLaissee(nomDeCetteEtagere(etagereId)) ? 'modifier' : null,
  );
  const [dessinPasse, setDessinPasse] = useState(false);
  useRetourAndroid(routeur.onRetour);
  // Another library has come back since, and this shelf isn't in it.
  const perdue = !etagere;
  const revenir = useGeste(routeur.onRetour);
  useEffect(() => {
    if (perdue) revenir();
  }, [perdue, revenir]);
  useTitreDePage(etagere?.nom ?? '');
  if (!etagere) return null;

  const { nom, description, livres, affichage, planche } = etagere;
  const fermer = () => setFeuille(null);
  const modifier = (champs: Parameters<typeof modifierEtagere>[1]) =>
    ecrire(() => modifierEtagere(etagereId, champs)).ok;
  const retirer = (livreId: string) => {
    const retrait = ecrire(() => retirerDeLEtagere(etagereId, livreId));
    if (!retrait.ok) return;
    routeur.onMessage(messageDuRetrait(livres.find(({ id }) => id === livreId)?.titre ?? ''), {
      action: MOTS.annuler,
      faire: () => ecrire(() => remettreSurLEtagere(retrait.retour)),
    });
  };

  return (
    <View style={[PAGE.ecran, styles.page]}>
      <EnTeteDePage
        provenance={RETOUR_DES_ETAGERES}
        libelle={LIBELLES_DES_BARRES.etagere}
        nomResserre={nom}
        resserre={dessinPasse && livres.length > 0}
        onRetour={routeur.onRetour}
        action={
          <View style={styles.outils}>
            {livres.length > 0 && (
              <OutilEnTete role="partager" libelle={MOTS.partager} onPress={() => setFeuille('partager')} />
            )}
            <OutilEnTete role="menu" libelle={MOTS.options} onPress={() => setFeuille('menu')} />
          </View>
        }
      />
      {livres.length === 0 ? (
        <EtagereVideOuverte nom={nom} description={description} onRanger={routeur.onAjouterDesLivres} />
      ) : (
        <LivresDeLEtagere
          etagere={etagere}
          univers={univers}
          maintenant={new Date()}
          versLeLivre={versLeLivre}
          onArriveAuLivre={routeur.onArriveAuLivre}
          onDessinPasse={setDessinPasse}
          onOuvrirLivre={(id) => routeur.onOuvrirLivre(id, LIBELLES_DES_BARRES.etagere)}
          onRanger={(ids) => ecrire(() => poserLesLivresDeLEtagere(etagereId, ids)).ok}
          onRetirer={retirer}
          onAjouterDesLivres={routeur.onAjouterDesLivres}
        />
      )}
      <MenuFiche
        visible={feuille === 'menu'}
        onFermer={fermer}
        entrees={[
          { cle: 'modifier', picto: 'modifier', libelle: MOTS.modifier, onPress: () => setFeuille('modifier') },
          {
            cle: 'affichage',
            picto: 'affichageDeLEtagere',
            libelle: MOTS.affichage,
            onPress: () => setFeuille('affichage'),
          },
          {
            cle: 'supprimer',
            picto: 'supprimer',
            libelle: MOTS.supprimer,
            destructif: true,
            onPress: () => setFeuille('supprimer'),
          },
        ]}
      />
      <FeuilleDeLEtagere
        demander
        cle={nomDeCetteEtagere(etagereId)}
        visible={feuille === 'modifier'}
        titre={MOTS.modifierLEtagere}
        depart={etagere}
        libelleAction={MOTS.enregistrer}
        onAnnuler={fermer}
        onValider={(nommee) => modifier(nommee) && fermer()}
      />
      <FeuilleAffichage
        visible={feuille === 'affichage'}
        etagere={etagere}
        onChoisir={(quoi, cle) => modifier({ [quoi]: cle })}
        onPourToutes={() => {
          const appliquee = ecrire(() => appliquerAToutesLesEtageres({ affichage, planche }));
          return appliquee.ok ? appliquee.combien : null;
        }}
        onFermer={fermer}
      />
      <FeuilleConfirmation
        {...laSuppressionDeLEtagere(nom, livres.length)}
        visible={feuille === 'supprimer'}
        onAnnuler={fermer}
        onConfirmer={() => {
          fermer();
          if (ecrire(() => supprimerEtagere(etagereId)).ok) routeur.onSupprimee();
        }}
      />
      <FeuilleDePartageDeLEtagere
        etagere={etagere}
        visible={feuille === 'partager'}
        onFermer={fermer}
        onReglage={(champ, valeur) => modifier({ [champ]: valeur })}
        onEnregistree={() => modifier({ imageEnregistreeLe: new Date().toISOString() })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { paddingTop: EN_TETE.barreEtat },
  outils: { flexDirection: 'row' },
});
