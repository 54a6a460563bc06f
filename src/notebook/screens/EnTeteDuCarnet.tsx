import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRetourAndroid } from '../../design/controls/motion';
import { useFocusRendu } from '../../design/controls/useFocusRendu';
import { LigneDuBilan, OngletsDeStatut, RangeeEnTete } from '../../design/pages/list-header';
import { FiletQuiParait } from '../../design/pages/passing-under';
import { TITRES_DES_ONGLETS_EN_PAGE } from '../../design/rules/page-labels';
import { COULEURS } from '../../design/tokens/colours';
import { EN_TETE, MESURES } from '../../design/tokens/spacing';
import { TYPES_CARNET } from '../../store/rules/closed-lists';
import { type AffichageDuCarnet, LETTRES_POUR_CHERCHER } from '../rules/order-and-filters';
import { avecLEtiquette, etiquettesDuChamp, sansLEtiquette } from '../rules/themes-and-search';
import { CARNET_AU_REPOS, type FiltreDuCarnet, unReglageDuCarnetEstPose } from '../rules/traces';
import { ChampAEtiquettes, PropositionsDeLaRecherche } from './search-field';
import type { TracesMontrees } from './shown-traces';

const MOTS = { chercher: 'Chercher', toutVoir: 'Touche à nouveau pour voir toutes les traces.' } as const;

/** The button offers the view that isn't shown. */
const AUTRE_AFFICHAGE = {
  date: { affichage: 'livre', role: 'rangerParLivre', libelle: 'Ranger par livre' },
  livre: { affichage: 'date', role: 'rangerParDate', libelle: 'Ranger par date' },
} as const;

interface Proprietes {
  etat: FiltreDuCarnet;
  affichage: AffichageDuCarnet;
  montrees: TracesMontrees;
  /** Without a trace there is nothing to look for, nor to sort. */
  vide: boolean;
  /** Traces pass under the header. */
  defile: boolean;
  onEtat: (etat: FiltreDuCarnet) => void;
  onAffichage: (affichage: AffichageDuCarnet) => void;
  onAffiner: () => void;
}

export function EnTeteDuCarnet({
  etat,
  affichage,
  montrees,
  vide,
  defile,
  onEtat,
  onAffichage,
  onAffiner,
}: Proprietes) {
  const cherche = etat.chercheOuverte && !vide;
  const autre = AUTRE_AFFICHAGE[affichage];
  const loupe = useRef<View>(null);
  // Over what the reader comes back to, a keyboard would be in the way.
  const revient = useRef(cherche);
  if (!cherche) revient.current = false;
  const annuler = () => onEtat({ ...etat, recherche: '', etiquettes: [], chercheOuverte: false });
  const valider = (texte: string) => {
    const valeur = texte.trim();
    if (valeur.length < LETTRES_POUR_CHERCHER) return;
    onEtat(avecLEtiquette(etat, { genre: 'mot', valeur, cle: valeur.toLowerCase() }));
  };
  useRetourAndroid(annuler, cherche);
  useFocusRendu(cherche, loupe);

  return (
    <View style={styles.enTete}>
      {cherche ? (
        <>
          {/* The page keeps its name for whoever finds their way by headings. */}
          <View role="heading" aria-level={1} aria-label={TITRES_DES_ONGLETS_EN_PAGE.carnet} />
          <ChampAEtiquettes
            etiquettes={etiquettesDuChamp(etat)}
            valeur={etat.recherche}
            clavierOuvert={!revient.current}
            onChanger={(recherche) => onEtat({ ...etat, recherche })}
            onValider={valider}
            onRetirer={(etiquette) => onEtat(sansLEtiquette(etat, etiquette))}
            onAnnuler={annuler}
          />
          <PropositionsDeLaRecherche
            propositions={montrees.propositions}
            tape={montrees.filtre.recherche}
            onChoisir={(proposition) => onEtat(avecLEtiquette(etat, proposition))}
          />
        </>
      ) : (
        <RangeeEnTete
          titre={TITRES_DES_ONGLETS_EN_PAGE.carnet}
          titreSeul={vide}
          invite={MOTS.chercher}
          refRecherche={loupe}
          onOuvrirRecherche={() => onEtat({ ...etat, chercheOuverte: true })}
          outil={{ role: autre.role, libelle: autre.libelle, onPress: () => onAffichage(autre.affichage) }}
        />
      )}
      {!vide && (
        <>
          <OngletsDeStatut
            onglets={montrees.onglets}
            toutVoir={MOTS.toutVoir}
            onChoisir={(cle) =>
              onEtat({ ...etat, type: TYPES_CARNET.find((type) => type === cle && type !== etat.type) ?? null })
            }
          />
          <LigneDuBilan
            phrase={montrees.phrase}
            reglagePose={unReglageDuCarnetEstPose(etat)}
            onAffiner={onAffiner}
            onToutEffacer={() => onEtat(CARNET_AU_REPOS)}
          />
        </>
      )}
      <FiletQuiParait visible={defile} />
    </View>
  );
}

const styles = StyleSheet.create({
  enTete: {
    zIndex: 1,
    paddingTop: EN_TETE.hautDuLienRetour,
    paddingHorizontal: MESURES.margeExterieure,
    backgroundColor: COULEURS.fondPage,
  },
});
