import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BoutonContour, BoutonPlein } from '../../design/controls/buttons';
import { useGeste } from '../../design/controls/useGeste';
import { ATELIER } from '../../design/layout/wishes-and-menus';
import { hexaDe } from '../../design/rules/contrast';
import { RELIURES } from '../../design/tokens/roles';
import { laCouleurEstPossible, ordreDesReliuresDe } from '../../library/covers/tint-covers';
import { etatBrutDuReseau, laBriqueDuReseauEstLa } from '../../online/relay/network';
import { etatDuReseau } from '../../online/rules/relay-answers';
import { SYSTEME } from '../../phone/device/system';
import { estUneAdresse } from '../../store/rules/file-names';
import { joindre, messageDe } from '../../store/rules/texts';
import { couverturesATeinter } from '../../store/shelves/cover-tints';
import { bilanDesCouleurs, conclusionDuReseau, ligneDeLaBrique, reponseDuReseau } from '../rules/inspector';
import { ETABLI, Note } from './pieces';
import { LigneDeSonde, SONDE } from './probe-pieces';

const MOTS = {
  mesurer: 'Mesurer dix couvertures',
  deNouveau: 'Mesurer de nouveau',
  enCours: 'Mesure…',
  illisible: 'illisible',
  catalogue: 'catalogue',
  photo: 'photo',
  aEssayer:
    'À essayer en Wi-Fi, puis en mode avion, puis sur un Wi-Fi sans internet : « Mesurer de nouveau » après chaque changement, et note les trois lignes.',
} as const;

const COUVERTURES_MESUREES = 10;

function Brique({ presente }: { presente: boolean }) {
  return <LigneDeSonde reussi={presente} texte={ligneDeLaBrique(presente, SYSTEME.nom)} />;
}

/** What was asked, or why it failed, and how long it took either way. */
async function chronometrer<T>(demander: () => Promise<T | null>) {
  const debut = Date.now();
  const issue = await demander().then(
    (reponse) => ({ reponse, erreur: '' }),
    (erreur) => ({ reponse: null, erreur: messageDe(erreur) }),
  );
  return { ...issue, ms: Date.now() - debut };
}

async function mesurerUneCouverture(couverture: { id: string; source: string }) {
  return { ...couverture, ...(await chronometrer(() => ordreDesReliuresDe(couverture.source))) };
}

type CouvertureMesuree = Awaited<ReturnType<typeof mesurerUneCouverture>>;

/** How long the covers take to give their colour. No tint is kept. */
export function SondeCouleur() {
  const [mesurees, setMesurees] = useState<CouvertureMesuree[]>([]);
  const [enCours, setEnCours] = useState(false);
  if (!laCouleurEstPossible()) return <Brique presente={false} />;

  const mesurer = async () => {
    const couvertures = couverturesATeinter(COUVERTURES_MESUREES);
    setMesurees([]);
    setEnCours(true);
    for (const couverture of couvertures) {
      const mesuree = await mesurerUneCouverture(couverture);
      setMesurees((avant) => [...avant, mesuree]);
    }
    setEnCours(false);
  };
  const durees = mesurees.filter(({ reponse }) => reponse).map(({ ms }) => ms);
  return (
    <View style={SONDE.colonne}>
      <Brique presente />
      <BoutonPlein libelle={MOTS.mesurer} enCours={enCours ? MOTS.enCours : null} onPress={mesurer} />
      {mesurees.map((mesuree) => (
        <LigneDeCouverture key={mesuree.id} {...mesuree} />
      ))}
      {durees.length > 0 && !enCours && <LigneDeSonde texte={bilanDesCouleurs(durees, mesurees.length)} />}
    </View>
  );
}

function LigneDeCouverture({ source, ms, reponse, erreur }: CouvertureMesuree) {
  const debut = [estUneAdresse(source) ? MOTS.catalogue : MOTS.photo, `${ms} ms`];
  if (!reponse) return <LigneDeSonde reussi={false} texte={joindre([...debut, erreur || MOTS.illisible])} />;
  const dominante = hexaDe(reponse.couleur)?.toLowerCase();
  const [proche, seconde] = reponse.ordre;
  return (
    <View style={ETABLI.rang}>
      <View style={[styles.carre, { backgroundColor: dominante }]} />
      <View style={[styles.carre, { backgroundColor: RELIURES[proche!] }]} />
      <View style={ETABLI.reste}>
        <LigneDeSonde texte={joindre([...debut, `${dominante} : ${proche}, puis ${seconde}`])} />
      </View>
    </View>
  );
}

const mesurerLeReseau = () => chronometrer(etatBrutDuReseau);

/** What the phone says of its network, however long it takes to say it. Nothing is sent. */
export function SondeReseau() {
  const presente = laBriqueDuReseauEstLa();
  const [mesure, setMesure] = useState<Awaited<ReturnType<typeof mesurerLeReseau>> | null>(null);
  const [enCours, setEnCours] = useState(false);
  const mesurer = useGeste(async () => {
    setEnCours(true);
    setMesure(await mesurerLeReseau());
    setEnCours(false);
  });
  useEffect(() => {
    if (presente) void mesurer();
  }, [presente]);

  const etat = etatDuReseau(mesure?.reponse);
  return (
    <View style={SONDE.colonne}>
      <Brique presente={presente} />
      {mesure && (
        <>
          <LigneDeSonde texte={reponseDuReseau(mesure.reponse, mesure.ms)} />
          <LigneDeSonde reussi={etat !== 'inconnu'} texte={conclusionDuReseau(etat)} />
        </>
      )}
      {presente && <BoutonContour libelle={MOTS.deNouveau} enCours={enCours ? MOTS.enCours : null} onPress={mesurer} />}
      <Note>{MOTS.aEssayer}</Note>
    </View>
  );
}

const styles = StyleSheet.create({
  carre: { width: ATELIER.carreDeLaSonde, height: ATELIER.carreDeLaSonde },
});
