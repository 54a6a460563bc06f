import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { LieuVide } from '../../src/design/pages/empty';
import {
  BarreRecherche,
  CADRE_EN_TETE,
  LigneDuBilan,
  OngletsDeStatut,
  RangeeEnTete,
  RechercheNue,
} from '../../src/design/pages/list-header';
import { EnTeteDePage, useEnTeteQuiSeResserre } from '../../src/design/pages/page-header';
import { FiletQuiParait, useLaListePasseDessous } from '../../src/design/pages/passing-under';
import { COULEURS } from '../../src/design/tokens/colours';
import { ESPACES, MESURES } from '../../src/design/tokens/spacing';
import { TYPO } from '../../src/design/tokens/type';
import { poserLeFocus } from '../../src/phone/device/accessibility';
import { Cas } from './specimens';

const LIVRES = [
  ['Les Vagues du dernier été', 'enCours'],
  ['La Nuit des brumes', 'aLire'],
  ['Un hiver à Saint-Malo', 'aLire'],
  ['Petit traité des jardins clos', 'lu'],
  ['L’Homme qui comptait les ponts', 'lu'],
] as const;

const STATUTS = [
  ['enCours', 'En cours'],
  ['aLire', 'À lire'],
  ['lu', 'Lus'],
  ['aReprendre', 'À reprendre'],
  ['abandonne', 'Abandonnés'],
] as const;

/** A small library, searched and filtered as the big one. */
export function PageDesListes() {
  const [cherche, setCherche] = useState<string | null>(null);
  const [statut, setStatut] = useState('');
  const [encadre, setEncadre] = useState('');
  const loupe = useRef<View>(null);
  const affines = useRef(0);
  const [affinee, setAffinee] = useState(0);
  const mot = (cherche ?? '').toLowerCase();
  const montres = LIVRES.filter(
    ([titre, etat]) => titre.toLowerCase().includes(mot) && (statut === '' || etat === statut),
  );
  const fermer = () => {
    setCherche(null);
    requestAnimationFrame(() => poserLeFocus(loupe));
  };
  const affiner = () => {
    affines.current += 1;
    setAffinee(affines.current);
  };
  const pose = statut !== '' || mot !== '';
  return (
    <ScrollView role="main" style={styles.page} contentContainerStyle={styles.contenu}>
      <View style={[CADRE_EN_TETE.barre, CADRE_EN_TETE.barreFilet]}>
        {cherche === null ? (
          <RangeeEnTete
            titre="Mes livres"
            invite="Chercher"
            refRecherche={loupe}
            onOuvrirRecherche={() => setCherche('')}
            outil={{ role: 'rangerParLivre', libelle: 'Afficher en liste', onPress: affiner }}
          />
        ) : (
          <RechercheNue
            valeur={cherche}
            invite="Titre, auteur, ISBN"
            onChanger={setCherche}
            onEffacer={() => setCherche('')}
            onAnnuler={fermer}
          />
        )}
      </View>
      <View>
        <OngletsDeStatut
          onglets={STATUTS.map(([cle, libelle]) => ({
            cle,
            libelle,
            nombre: cle === 'abandonne' ? undefined : LIVRES.filter(([, etat]) => etat === cle).length,
            actif: statut === cle,
          }))}
          onChoisir={(cle) => setStatut(cle === statut ? '' : cle)}
        />
        <LigneDuBilan
          phrase={`${montres.length} livres, du plus récent au plus ancien`}
          reglagePose={pose}
          onAffiner={affiner}
          onToutEffacer={() => {
            setStatut('');
            setCherche(null);
          }}
        />
        {montres.map(([titre]) => (
          <Text key={titre} style={[TYPO.texteLecture, styles.livre]}>
            {titre}
          </Text>
        ))}
        {montres.length === 0 && (
          <LieuVide titre="Aucun livre ne répond à cette recherche." lien="Annuler la recherche" onLien={fermer} />
        )}
      </View>
      <Cas nom={`Réglages ouverts ${affinee} fois`}>
        <LigneDuBilan
          phrase="12 pays lus en 2025"
          reglagePose={false}
          picto="periode"
          mot="Période"
          ditAffiner="Choisir la période"
          onAffiner={affiner}
          onToutEffacer={affiner}
        />
      </Cas>
      <Cas nom="Dans une feuille">
        <BarreRecherche valeur={encadre} onChanger={setEncadre} placeholder="Chercher un livre" croixNative />
      </Cas>
    </ScrollView>
  );
}

/** A list between a header that tightens and a row of actions. */
export function PageQuiDefile() {
  const { resserre, suivre } = useEnTeteQuiSeResserre();
  const { aDefile, resteDessous, auDefilement, auLayout, auContenu } = useLaListePasseDessous();
  return (
    <View role="main" style={styles.page}>
      <EnTeteDePage provenance="Cartographie" titre="Pays et territoires lus" resserre={resserre} onRetour={() => {}} />
      <EnTeteDePage
        provenance="Étagères"
        libelle="Étagère"
        nomResserre="Romans de la mer"
        resserre={resserre}
        onRetour={() => {}}
      />
      <View style={styles.liste}>
        <FiletQuiParait visible={aDefile} bord="haut" />
        <ScrollView
          tabIndex={0}
          scrollEventThrottle={16}
          onScroll={(evenement) => {
            suivre(evenement.nativeEvent.contentOffset.y);
            auDefilement(evenement);
          }}
          onLayout={auLayout}
          onContentSizeChange={auContenu}
        >
          {Array.from({ length: 30 }, (_, rang) => `Pays numéro ${rang + 1}`).map((pays) => (
            <Text key={pays} style={[TYPO.texteLecture, styles.livre]}>
              {pays}
            </Text>
          ))}
        </ScrollView>
      </View>
      <View style={styles.pied}>
        <FiletQuiParait visible={resteDessous} bord="haut" />
        <Text style={[TYPO.texteAide, styles.livre]}>{resteDessous ? 'Il en reste dessous' : 'Tout est vu'}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  livre: { color: COULEURS.textePrincipal, paddingVertical: ESPACES.moyen },
  page: { flex: 1, backgroundColor: COULEURS.fondPage },
  contenu: { padding: MESURES.margeExterieure, gap: ESPACES.tresGrand },
  liste: { flex: 1, paddingHorizontal: MESURES.margeExterieure },
  pied: { paddingHorizontal: MESURES.margeExterieure },
});
