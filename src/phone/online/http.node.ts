import { reponseDuBanc } from '../bench';
import { ENTETE_DU_PROGRAMME } from './program-name';
import { type Demande, envoyer, type Reponse } from './request';

export type { Demande, Reponse };

export async function demander(adresse: string, demande: Demande): Promise<Reponse> {
  const nommee = { ...demande, entetes: { ...demande.entetes, ...ENTETE_DU_PROGRAMME } };
  return reponseDuBanc('http')?.(adresse, nommee) ?? envoyer(adresse, nommee);
}
