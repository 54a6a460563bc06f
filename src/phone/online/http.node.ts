import { reponseDuBanc } from '../bench';
import { type Demande, envoyer, type Reponse } from './request';

export type { Demande, Reponse };

export async function demander(adresse: string, demande: Demande): Promise<Reponse> {
  return reponseDuBanc('http')?.(adresse, demande) ?? envoyer(adresse, demande);
}
