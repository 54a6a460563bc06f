import { RetourEnLigne } from '../../account/backup/RetourEnLigne';
import { MonCompte } from '../../account/pages/MonCompte';
import { PremiereSauvegarde } from '../../account/pages/PremiereSauvegarde';
import { SauvegardeEnLigne } from '../../account/pages/SauvegardeEnLigne';
import { MOTS_DU_COMPTE } from '../../account/rules/account-words';
import { leJournalEstActif } from '../../store/backup/journal';
import type { CompteDesReglages } from '../CadreDesReglages';
import { TITRES_DES_REGLAGES } from '../rules/page-map';

/** "page" carries its address: it stays on screen while it signs the phone out. */
export type RouteEnLigne = { nom: 'creer' | 'dejaUn' | 'premiere' | 'retour' } | { nom: 'page'; adresse: string };

export function routeDeLaSauvegarde(session: CompteDesReglages['session']): RouteEnLigne {
  if (!session) return { nom: 'creer' };
  return leJournalEstActif() ? { nom: 'page', adresse: session.adresse } : { nom: 'premiere' };
}

interface Proprietes {
  route: RouteEnLigne;
  depuisTesDonnees: boolean;
  onRoute: (route: RouteEnLigne) => void;
  /** With what to tell the reader, or an empty text. */
  onFinie: (phrase: string) => void;
  onToutEstEfface: () => void;
}

/** The account's screens, which take the place of the settings until they end. */
export function RoutesEnLigne({ route, depuisTesDonnees, onRoute, onFinie, onToutEstEfface }: Proprietes) {
  const finir = () => onFinie('');
  switch (route.nom) {
    case 'creer':
    case 'dejaUn':
      return (
        <MonCompte chemin={route.nom} onRevenir={finir} onEntrer={finir} onCree={() => onFinie(MOTS_DU_COMPTE.cree)} />
      );
    case 'premiere':
      return <PremiereSauvegarde onRevenir={finir} onConnue={() => onRoute({ nom: 'retour' })} />;
    case 'retour':
      return <RetourEnLigne onEntrer={finir} onAnnuler={finir} />;
    case 'page':
      return (
        <SauvegardeEnLigne
          adresse={route.adresse}
          retour={depuisTesDonnees ? TITRES_DES_REGLAGES.donnees : undefined}
          onRetour={finir}
          onCompteSupprime={onFinie}
          onToutEstEfface={onToutEstEfface}
        />
      );
  }
}
