import type { EtagereEnBase, LivreDEtagere, LivreEnBase, NomAvecId } from '../../store/rules/records';
import {
  chercherDansLaListe,
  extraitDeLaDescription,
  leVolumeEnTete,
  motsDeLaRecherche,
  pourComparerALaRecherche,
  rangDeLaRecherche,
} from '../../store/rules/search';
import { enumerer, net, nombreLisible, quantite } from '../../store/rules/texts';

/** Fewer letters find everything: on the shelves, and among the books offered to one of them. */
export const SIGNES_POUR_CHERCHER_LES_ETAGERES = 2;
export const SIGNES_POUR_CHOISIR = 2;

type LivreCherche = Pick<LivreDEtagere, 'id' | 'titre' | 'auteurs'>;

type EtagereCherchee = Pick<EtagereEnBase, 'id' | 'nom' | 'description'> & { livres: readonly LivreCherche[] };

export interface RechercheDesEtageres<E extends EtagereCherchee> {
  /** False while too little is typed. */
  cherche: boolean;
  etageres: { etagere: E; description: string }[];
  /** Each book once, with all the shelves that hold it. */
  livres: { livre: E['livres'][number]; etageres: NomAvecId[] }[];
}

export function chercherDansLesEtageres<E extends EtagereCherchee>(
  etageres: readonly E[],
  recherche: unknown,
): RechercheDesEtageres<E> {
  if (pourComparerALaRecherche(recherche).length < SIGNES_POUR_CHERCHER_LES_ETAGERES) {
    return { cherche: false, etageres: [], livres: [] };
  }
  const mots = motsDeLaRecherche(recherche);
  const livres = new Map<string, RechercheDesEtageres<E>['livres'][number]>();
  for (const { id, nom, livres: ranges } of etageres) {
    for (const livre of ranges) {
      const trouve = livres.get(livre.id);
      if (trouve) trouve.etageres.push({ id, nom });
      else if (rangDeLaRecherche(mots, [livre.titre, ...livre.auteurs]) !== null) {
        livres.set(livre.id, { livre, etageres: [{ id, nom }] });
      }
    }
  }
  const trouvees = chercherDansLaListe(etageres, recherche, ({ nom, description }) => [[nom], [description]]);
  return {
    cherche: true,
    etageres: trouvees.map((etagere) => ({
      etagere,
      description: extraitDeLaDescription(etagere.description, recherche),
    })),
    livres: leVolumeEnTete([...livres.values()], recherche, ({ livre }) => livre.titre),
  };
}

export function titreDuGroupeTrouve(titre: string, combien: number): string {
  return `${titre} · ${nombreLisible(combien)}`;
}

/** Where a found book stands. */
export function surLesEtageres(etageres: readonly { nom: string }[]): string {
  return etageres.length > 1 ? `sur ${nombreLisible(etageres.length)} étagères` : `sur ${etageres[0]?.nom ?? ''}`;
}

export function rienSurLesEtageres(recherche: string): string {
  return `Rien sur tes étagères pour « ${net(recherche)} »`;
}

/** What a screen reader hears as the result changes. */
export function annonceDesEtageres(recherche: string, etageres: number, livres: number): string {
  const trouves = [etageres > 0 && quantite(etageres, 'étagère'), livres > 0 && quantite(livres, 'livre')];
  return enumerer(trouves.filter((un) => un !== false)) || rienSurLesEtageres(recherche);
}

export function chercherPourLeChoix<L extends Pick<LivreEnBase, 'titre' | 'auteurs' | 'genre'>>(
  livres: readonly L[],
  recherche: unknown,
): readonly L[] {
  if (pourComparerALaRecherche(recherche).length < SIGNES_POUR_CHOISIR) return livres;
  return chercherDansLaListe(livres, recherche, ({ titre, auteurs, genre }) => [[titre, ...auteurs], [genre]]);
}

export function rienPourLeChoix(recherche: string): string {
  return `Rien pour « ${net(recherche)} » dans tes livres ni tes envies.`;
}
