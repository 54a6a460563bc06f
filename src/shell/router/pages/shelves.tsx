import { RETOUR_DES_ETAGERES } from '../../../design/rules/page-labels';
import { CoucheDeLApercu } from '../../../shelves/drawing/CoucheDeLApercu';
import { Etagere } from '../../../shelves/Etagere';
import { Etageres } from '../../../shelves/Etageres';
import { RangerLesEtageres } from '../../../shelves/RangerLesEtageres';
import { FeuilleDeLEtagere, NOM_DE_LA_NOUVELLE } from '../../../shelves/shelf-sheets';
import { choisirPourLEtagere } from '../../rules/add-flows';
import { avecLeMessage, rafraichir } from '../../rules/router-state';
import { creerUneEtagere } from '../additions';
import { ouvrirLivre } from '../openings';
import type { Contexte, PageDessinee } from '../page';
import { MOTS_DES_RETRAITS } from '../removals';
import { montrerUnMessage, poser } from '../router';

export function pageDesEtageres({ routeur, etat }: Contexte): PageDessinee {
  const contenu = (
    <>
      <Etageres
        rafraichissement={etat.rafraichissement}
        remontee={etat.remontee}
        onOuvrirEtagere={(etagereId, livreId) => poser(routeur, { etagereId, versLeLivre: livreId ?? null })}
        onOuvrirLivre={(id, champs) => ouvrirLivre(routeur, id, RETOUR_DES_ETAGERES, champs)}
        onNouvelle={() => poser(routeur, { nouvelleEtagereOuverte: true })}
        onRanger={() => poser(routeur, { rangementDesEtageres: true })}
      />
      <FeuilleDeLEtagere
        cle={NOM_DE_LA_NOUVELLE}
        visible={etat.nouvelleEtagereOuverte}
        onAnnuler={() => poser(routeur, { nouvelleEtagereOuverte: false })}
        onValider={(etagere) => creerUneEtagere(routeur, etagere)}
      />
    </>
  );
  return { contenu, dessus: <CoucheDeLApercu /> };
}

export function pageDeLEtagere({ routeur, etat }: Contexte): PageDessinee {
  const etagereId = etat.etagereId!;
  const contenu = (
    <Etagere
      key={etagereId}
      etagereId={etagereId}
      rafraichissement={etat.rafraichissement}
      versLeLivre={etat.versLeLivre}
      onArriveAuLivre={() => poser(routeur, { versLeLivre: null })}
      onRetour={() => poser(routeur, { etagereId: null })}
      onOuvrirLivre={(id, retour) => ouvrirLivre(routeur, id, retour)}
      onAjouterDesLivres={() => routeur.changer((actuel) => choisirPourLEtagere(actuel, etagereId))}
      onMessage={(texte, action) => montrerUnMessage(routeur, texte, action)}
      onSupprimee={() =>
        routeur.changer((actuel) =>
          rafraichir(avecLeMessage({ ...actuel, etagereId: null }, MOTS_DES_RETRAITS.etagere)),
        )
      }
    />
  );
  return { contenu, dessus: <CoucheDeLApercu key={etagereId} /> };
}

export function pageDuRangement({ routeur }: Contexte): PageDessinee {
  const terminer = () => routeur.changer((etat) => rafraichir({ ...etat, rangementDesEtageres: false }));
  return { contenu: <RangerLesEtageres onTermine={terminer} />, pleinEcran: true };
}
