import { anneeEnNombre } from '../../store/rules/forms';
import type { MaisonEnBase } from '../../store/rules/records';
import { net } from '../../store/rules/texts';
import { collectionsARenommer, siteEnSaisie } from './publisher-wording';

export interface LigneDeCollection {
  /** As its editions bear it. */
  ancien: string;
  /** As it is typed. */
  nom: string;
  combien: number;
}

export function formulaireDeLaMaison(maison: MaisonEnBase, collections: readonly { nom: string; combien: number }[]) {
  return {
    nom: maison.nom,
    anneeFondation: net(maison.anneeFondation),
    pays: net(maison.pays),
    ville: net(maison.ville),
    siteWeb: siteEnSaisie(maison.siteWeb),
    presentation: net(maison.presentation),
    logo: net(maison.logo),
    collections: collections.map(({ nom, combien }): LigneDeCollection => ({ ancien: nom, nom, combien })),
  };
}

export type FormulaireDeLaMaison = ReturnType<typeof formulaireDeLaMaison>;

export function laMaisonPeutSEnregistrer({ nom, collections }: FormulaireDeLaMaison): boolean {
  return net(nom) !== '' && collections.every((collection) => net(collection.nom) !== '');
}

/** The fields that the reader changed, as they are stored. */
export function changementsDeLaMaison({ anneeFondation, collections = [], ...autres }: Partial<FormulaireDeLaMaison>) {
  return {
    ...autres,
    ...(anneeFondation !== undefined && { anneeFondation: anneeEnNombre(anneeFondation) }),
    collections: collectionsARenommer(collections),
  };
}
