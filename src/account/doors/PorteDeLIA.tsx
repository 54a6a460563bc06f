import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { useRetourAndroid } from '../../design/controls/motion';
import { FeuilleConfirmation, laFeuilleEstPartie, useDerniere } from '../../design/controls/sheets';
import { useGeste } from '../../design/controls/useGeste';
import { PAGE } from '../../design/pages/page-frame';
import { POINT_D_ATTENTION, PointDAttention } from '../../design/pieces/markers';
import { COULEURS } from '../../design/tokens/colours';
import { ChargementG } from '../../shell/brand/marks';
import { adresseGardee, etatDeLaConnexionIci } from '../../shell/relay/connection';
import { brancherLaPorte } from '../../shell/relay/gate';
import { demanderUnCode } from '../../shell/relay/session';
import { type AdresseEnvoyee, Connexion } from '../login/Connexion';
import { secondesDepuisLEnvoi } from '../rules/code';
import {
  MOTS_DE_LA_VERSION,
  MOTS_DE_LA_CONNEXION_PERDUE as PERDUE,
  MOTS_DE_LA_VERSION_COMPLETE as VERSION,
} from '../rules/connection';
import { MOTS_DE_LA_CONNEXION } from '../rules/login-words';

/** Someone at the door, and how far they are. */
interface Visite {
  /** What they wanted to use. */
  fonction: string;
  ensuite?: () => void;
  /** Their phone was signed in before. */
  revient: boolean;
  /** Between the sheet and the next page, and while a code is sent, there is nothing to touch. */
  etape: 'feuille' | 'passage' | 'envoi' | 'connexion';
  adresseEnvoyee?: AdresseEnvoyee;
}

interface Proprietes {
  /** The reader signed in for no feature in particular: every page may have changed. */
  onBibliothequeChangee: () => void;
  /** The app, which the sign-in covers whole. It stays as it is underneath. */
  children: ReactNode;
}

/** Explains what needs an account, and lets the reader sign in on the spot. */
export function PorteDeLIA({ onBibliothequeChangee, children }: Proprietes) {
  const [visite, setVisite] = useState<Visite | null>(null);
  const feuille = useDerniere(visite?.etape === 'feuille' ? visite : null);
  const couverte = visite?.etape === 'envoi' || visite?.etape === 'connexion';

  /** Unless the visitor has left meanwhile, or come back for something else. */
  const avancer = (avant: Visite, suite: Partial<Visite>): Visite => {
    const apres = { ...avant, ...suite };
    setVisite((actuelle) => (actuelle === avant ? apres : actuelle));
    return apres;
  };

  const reconnecter = async (revenue: Visite) => {
    const adresse = adresseGardee();
    if (adresse === '') {
      avancer(revenue, { etape: 'connexion' });
      return;
    }
    const attente = avancer(revenue, { etape: 'envoi' });
    const ilYaSecondes = secondesDepuisLEnvoi(await demanderUnCode(adresse));
    const adresseEnvoyee = ilYaSecondes === null ? undefined : { adresse, ilYaSecondes };
    avancer(attente, { etape: 'connexion', adresseEnvoyee });
  };

  const entrer = async () => {
    const passage = avancer(visite!, { etape: 'passage' });
    await laFeuilleEstPartie();
    if (passage.revient) await reconnecter(passage);
    else avancer(passage, { etape: 'connexion' });
  };

  const reconnecterAussitot = useGeste(reconnecter);
  useEffect(
    () =>
      brancherLaPorte((fonction, { direct = false, ensuite } = {}) => {
        const revient = direct || etatDeLaConnexionIci() === 'perdue';
        const nouvelle: Visite = { fonction, ensuite, revient, etape: direct ? 'passage' : 'feuille' };
        setVisite(nouvelle);
        if (direct) reconnecterAussitot(nouvelle);
      }),
    [],
  );

  const partir = () => setVisite(null);
  const accueillir = () => {
    partir();
    if (visite?.ensuite) visite.ensuite();
    else onBibliothequeChangee();
  };

  return (
    <>
      <View aria-hidden={couverte} style={[styles.app, couverte && HORS_D_ATTEINTE]}>
        {children}
      </View>
      {couverte && (
        <View style={StyleSheet.absoluteFill}>
          {visite.etape === 'envoi' ? (
            <EnvoiDuCode onRetour={partir} />
          ) : (
            <Connexion
              key={visite.adresseEnvoyee?.adresse}
              retour={MOTS_DE_LA_CONNEXION.retour}
              adresseEnvoyee={visite.adresseEnvoyee}
              // The reader may no longer have the address that the phone remembers.
              onRetour={visite.adresseEnvoyee ? () => avancer(visite, { adresseEnvoyee: undefined }) : partir}
              onConnectee={accueillir}
              entete={
                visite.revient
                  ? { surtitre: PERDUE.titre, titre: PERDUE.reconnecter, chapeau: '' }
                  : { surtitre: visite.fonction, titre: MOTS_DE_LA_VERSION.complete, chapeau: '' }
              }
            />
          )}
        </View>
      )}
      <FeuilleConfirmation
        visible={visite?.etape === 'feuille'}
        {...(feuille?.revient ? motsDuRetour() : motsDeLaVersion(feuille?.fonction))}
        destructive={false}
        onConfirmer={entrer}
        onAnnuler={partir}
      />
    </>
  );
}

function motsDeLaVersion(fonction?: string) {
  return {
    question: VERSION.raison,
    precision: VERSION.feuille(fonction),
    consequence: VERSION.rassure,
    libelleAction: VERSION.voir,
    libelleAnnuler: VERSION.pasMaintenant,
  };
}

function motsDuRetour() {
  return {
    question: PERDUE.titre,
    avantLeTitre: <PointDAttention taille={POINT_D_ATTENTION.titre} cerne={COULEURS.fondCarte} />,
    consequence: PERDUE.codePartA(adresseGardee()),
    libelleAction: PERDUE.reconnecter,
    libelleAnnuler: PERDUE.pasMaintenant,
  };
}

function EnvoiDuCode({ onRetour }: { onRetour: () => void }) {
  useRetourAndroid(onRetour);
  return (
    <View style={[PAGE.ecran, styles.attente]}>
      <ChargementG message={MOTS_DE_LA_CONNEXION.envoi} />
    </View>
  );
}

/** A browser's keyboard would still reach what is covered. */
const HORS_D_ATTEINTE = { visibility: 'hidden' } as ViewStyle;

const styles = StyleSheet.create({
  app: { flex: 1 },
  attente: { alignItems: 'center', justifyContent: 'center' },
});
