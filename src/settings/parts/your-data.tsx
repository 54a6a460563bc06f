import { StyleSheet, View } from 'react-native';
import {
  type etapesDuGuide,
  lesRondsDesLivres,
  MOTS_DE_TES_DONNEES,
  parleDesRonds,
} from '../../account/rules/your-data';
import { DESSINE, useGrossissement, useTexteAgrandi } from '../../design/controls/large-print';
import type { RoleDIcone } from '../../design/icons/glyphs';
import { Icone } from '../../design/icons/Icone';
import { REGLAGES } from '../../design/layout/settings';
import { ChevronDeLaRangee } from '../../design/pages/setting-rows';
import { COMMUNS } from '../../design/pages/setting-styles';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { POLICES, TYPO } from '../../design/tokens/type';
import { enPhrases } from '../../store/rules/texts';

const { donnees: DONNEES, guide: GUIDE } = REGLAGES;

const ICONES_DES_RONDS = { telephone: 'telephone', enLigne: 'sauvegardeEnLigne', fichier: 'fichier' } as const;

const parleDeLEtape = (numero: number, faite: boolean) => `Étape ${numero}${faite ? ', faite' : ''}`;

/** From this size of the texts on, three columns would break their words. */
const COLONNES_TROP_ETROITES = 1.25;

/** The places that may hold the library, each a circle on one line. */
export function OuSontTesLivres(lieux: Parameters<typeof lesRondsDesLivres>[0]) {
  const { ronds, filet } = lesRondsDesLivres(lieux);
  const enListe = useGrossissement() >= COLONNES_TROP_ETROITES;
  return (
    <View accessible role="img" aria-label={parleDesRonds(ronds)} style={[COMMUNS.carte, styles.carte]}>
      <Text style={styles.titreDeLaCarte}>{MOTS_DE_TES_DONNEES.ouSont}</Text>
      <View style={enListe ? styles.liste : styles.ronds}>
        {!enListe && (
          <View style={[styles.fenetreDuFilet, ronds.length === 2 && styles.entreDeuxRonds]}>
            <View style={[styles.filet, filet === 'pointille' && styles.enTirets]} />
          </View>
        )}
        {ronds.map(({ cle, nom, etats, dessin }) => (
          <View key={cle} style={enListe ? styles.lieuEnListe : styles.colonne}>
            <View style={[styles.rond, styles[dessin]]}>
              <Icone
                role={ICONES_DES_RONDS[cle]}
                couleur={dessin === 'pointille' ? COULEURS.pasEncoreLus : COULEURS.textePrincipal}
                taille={DONNEES.icone}
                cadre={DONNEES.icone}
                trait={DONNEES.traitIcone}
              />
            </View>
            <View style={enListe ? COMMUNS.textes : styles.sousLeRond}>
              <Text style={styles.nom}>{nom}</Text>
              {etats.length > 0 && (
                <Text style={[styles.etats, !enListe && styles.etatsEnColonne]}>{etats.join('\n')}</Text>
              )}
            </View>
          </View>
        ))}
      </View>
    </View>
  );
}

interface ProprietesDeLaLigne {
  libelle: string;
  aide?: string;
  /** What came of the last press: it takes the place of the help. */
  resultat?: string;
  icone?: RoleDIcone;
  /** Shown in place of the chevron while the row works. */
  enCours?: string;
  eteinte?: boolean;
  premiere?: boolean;
  lu?: string;
  onPress: () => void;
}

export function LigneDeTesDonnees({
  libelle,
  aide = '',
  resultat = '',
  icone,
  enCours = '',
  eteinte = false,
  premiere = false,
  lu,
  onPress,
}: ProprietesDeLaLigne) {
  const dessous = resultat || aide;
  const agrandi = useTexteAgrandi();
  const travail = enCours !== '' && <Text style={[COMMUNS.aide, !agrandi && styles.enCours]}>{enCours}</Text>;
  return (
    <Pressable
      role="button"
      aria-label={lu ?? enPhrases([libelle, enCours, dessous])}
      disabled={eteinte || enCours !== ''}
      onPress={onPress}
      style={({ pressed }) => [
        styles.ligne,
        premiere && styles.premiere,
        eteinte && styles.eteinte,
        pressed && COMMUNS.appuyee,
      ]}
    >
      {icone && <Icone role={icone} taille={DONNEES.ligne.icone} cadre={DONNEES.ligne.colonne} />}
      <View style={COMMUNS.textes}>
        <Text style={COMMUNS.libelle}>{libelle}</Text>
        {dessous !== '' && <Text style={resultat ? styles.resultat : COMMUNS.aide}>{dessous}</Text>}
        {agrandi && travail}
      </View>
      {travail ? !agrandi && travail : <ChevronDeLaRangee />}
    </Pressable>
  );
}

export function GuideDuChangement({ guide: { etapes, note } }: { guide: ReturnType<typeof etapesDuGuide> }) {
  return (
    <>
      <View role="list" style={styles.guide}>
        {etapes.map(({ titre, phrase, cochee }, rang) => {
          const derniere = rang === etapes.length - 1;
          return (
            <View
              key={titre}
              accessible
              role="listitem"
              aria-label={`${parleDeLEtape(rang + 1, cochee)}. ${titre}. ${phrase}`}
              style={styles.etape}
            >
              <View style={styles.marge}>
                <View style={[styles.numero, cochee && styles.plein]}>
                  {cochee ? (
                    <Icone role="coche" taille={GUIDE.chiffre} cadre={GUIDE.chiffre} />
                  ) : (
                    <Text allowFontScaling={false} style={[styles.chiffre, DESSINE]}>
                      {rang + 1}
                    </Text>
                  )}
                </View>
                {!derniere && <View style={styles.versLaSuivante} />}
              </View>
              <View style={[styles.textesDeLEtape, !derniere && styles.avantLaSuivante]}>
                <Text style={styles.titreDeLEtape}>{titre}</Text>
                <Text style={styles.phraseDeLEtape}>{phrase}</Text>
              </View>
            </View>
          );
        })}
      </View>
      {note !== '' && <Text style={[COMMUNS.aide, styles.note]}>{note}</Text>}
    </>
  );
}

const cercle = (cote: number) =>
  ({
    alignItems: 'center',
    justifyContent: 'center',
    width: cote,
    height: cote,
    borderRadius: cote / 2,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.textePrincipal,
  }) as const;

const styles = StyleSheet.create({
  carte: {
    gap: DONNEES.carte.ecart,
    marginTop: ESPACES.moyen,
    paddingVertical: DONNEES.carte.haut,
    paddingHorizontal: DONNEES.carte.cote,
  },
  titreDeLaCarte: {
    fontFamily: POLICES.titre500,
    fontSize: DONNEES.titreDeLaCarte,
    lineHeight: DONNEES.titreDeLaCarte * 1.25,
    color: COULEURS.textePrincipal,
    textAlign: 'center',
  },
  ronds: { flexDirection: 'row' },
  // Phones only dash a border that goes all round: this shows the top of one.
  fenetreDuFilet: {
    position: 'absolute',
    top: DONNEES.rond / 2,
    left: '16%',
    right: '16%',
    height: MESURES.filet,
    overflow: 'hidden',
  },
  entreDeuxRonds: { left: '25%', right: '25%' },
  filet: { height: ESPACES.petit, borderWidth: MESURES.filet, borderColor: COULEURS.pasEncoreLus },
  enTirets: { borderStyle: 'dashed' },
  colonne: { flex: 1, alignItems: 'center', gap: DONNEES.ecartDuRond },
  rond: cercle(DONNEES.rond),
  plein: { borderColor: DONNEES.plein.filet, backgroundColor: DONNEES.plein.fond },
  trait: { backgroundColor: COULEURS.fondPage },
  pointille: { borderStyle: 'dashed', borderColor: COULEURS.pasEncoreLus, backgroundColor: COULEURS.fondCarte },
  nom: { ...TYPO.libellePuce, color: COULEURS.textePrincipal },
  sousLeRond: { alignItems: 'center', gap: DONNEES.ecartDuRond, maxWidth: '100%' },
  liste: { gap: DONNEES.carte.ecart },
  lieuEnListe: { flexDirection: 'row', gap: DONNEES.carte.ecart },
  etatsEnColonne: { maxWidth: DONNEES.largeurDeLEtat, textAlign: 'center' },
  etats: { ...TYPO.nomDeRangee, color: COULEURS.texteSecondaire },

  ligne: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: DONNEES.ligne.ecart,
    minHeight: DONNEES.ligne.hauteur,
    paddingVertical: DONNEES.ligne.marge,
    borderBottomWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
  },
  premiere: { borderTopWidth: MESURES.filet },
  eteinte: { opacity: REGLAGES.rangeeEteinte },
  resultat: { ...TYPO.resultatDeLaRangee, color: COULEURS.texteCourant },
  enCours: { maxWidth: '40%' },

  guide: { marginTop: ESPACES.grand },
  etape: { flexDirection: 'row', gap: GUIDE.ecart },
  marge: { alignItems: 'center', width: GUIDE.rond },
  numero: cercle(GUIDE.rond),
  chiffre: { fontFamily: POLICES.texte600, fontSize: GUIDE.chiffre, color: COULEURS.textePrincipal },
  versLaSuivante: { flex: 1, width: MESURES.filet, backgroundColor: COULEURS.pasEncoreLus },
  textesDeLEtape: { flex: 1, gap: ESPACES.tresPetit, paddingTop: ESPACES.minuscule },
  avantLaSuivante: { paddingBottom: GUIDE.entre },
  titreDeLEtape: {
    fontFamily: POLICES.titre500,
    fontSize: GUIDE.titre,
    lineHeight: GUIDE.titre * 1.3,
    color: COULEURS.textePrincipal,
  },
  phraseDeLEtape: {
    fontFamily: POLICES.texte400,
    fontSize: GUIDE.phrase,
    lineHeight: GUIDE.phrase * 1.45,
    color: COULEURS.texteCourant,
  },
  note: {
    marginTop: GUIDE.avantLaNote,
    paddingTop: GUIDE.sousLeFilet,
    borderTopWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
  },
});
