import type { ReactElement, ReactNode } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { acquerirLaBarre, laBarreEstAcquise } from '../../store/app/home';
import { chargerLivre } from '../../store/books/books';
import { base } from '../../store/database/base';
import { ajouterAuCarnet } from '../../store/notebook/traces';
import { reunirMaisons } from '../../store/people/joining-publishers';
import { chargerAuteur, supprimerAuteur } from '../../store/people/persons';
import { chargerMaison, supprimerMaison } from '../../store/people/publishers';
import { creerEtagere, supprimerEtagere } from '../../store/shelves/shelves';
import { ajouterEnvie } from '../../store/wishes/wishes';
import type { FicheEmpilee } from '../rules/card-stack';
import { allerA, etatDeDepart } from '../rules/router-state';
import { pageAMontrer } from '../rules/screen-choice';
import type { Contexte, PageDessinee } from './page';
import { PAGES } from './pages/table';
import { refermerCeQuiEstParti } from './removals';
import { creerLeRouteur, type PilesDuRouteur } from './router';

// No screen is drawn: the walk touches what the router hands them.
vi.mock('react-native', async () => (await import('../../../tests/inert')).moduleInerte());
vi.mock('react-native-svg', async () => (await import('../../../tests/inert')).moduleInerte());
vi.mock('react-native-safe-area-context', async () => (await import('../../../tests/inert')).moduleInerte());
vi.mock('../../design/tokens/font-files', () => ({ FACES: {} }));
vi.mock('../../adding/import/choisirUneListe', () => ({
  choisirUneListe: async () => ({ lu: { lignes: [], refus: '' } }),
}));

/** The same numbers at each run, so that a fault can be walked to again. */
function hasardDe(graine: number): () => number {
  let etat = graine;
  return () => {
    etat = (etat + 0x6d2b79f5) | 0;
    let t = Math.imul(etat ^ (etat >>> 15), 1 | etat);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}

function remplirLaBibliotheque(): void {
  const noms = ['Ana Sol', 'Paul Ferré', 'Léa Mont'];
  for (let rang = 0; rang < 12; rang += 1) {
    const id = unLivre({
      titre: `Livre ${rang}`,
      auteur: noms[rang % 3],
      editeur: `Maison ${rang % 4}`,
      collection: 'Blanche',
      statut: rang % 2 ? 'Lu' : 'À lire',
    });
    ajouterAuCarnet(id, { type: 'note', texte: `Une note ${rang}` });
  }
  for (let rang = 0; rang < 6; rang += 1) {
    ajouterEnvie({ titre: `Envie ${rang}`, auteur: `Autrice ${rang}`, editeur: `Éditions ${rang}` });
  }
  creerEtagere({ nom: 'Chevet' });
  creerEtagere({ nom: 'Salon' });
}

function existe(fiche: FicheEmpilee): boolean {
  if (fiche.type === 'livre') return chargerLivre(fiche.id) !== null;
  if (fiche.type === 'auteur') return chargerAuteur(fiche.id) !== null;
  if (fiche.type === 'maison') return chargerMaison(fiche.id) !== null;
  if (fiche.type === 'collection') return chargerMaison(fiche.maisonId) !== null;
  return true;
}

type Proprietes = Record<string, unknown>;

/** The screens on view, those underneath left out. */
function ecransEnVue({ contenu, dessus }: PageDessinee): { nom: string; proprietes: Proprietes }[] {
  const enElement = (noeud: ReactNode): { nom: string; proprietes: Proprietes }[] => {
    if (Array.isArray(noeud)) return noeud.flatMap(enElement);
    const { type, props } = noeud as ReactElement<Proprietes>;
    if (typeof type !== 'function') return enElement(props.children as ReactNode);
    return [{ nom: type.name, proprietes: props }];
  };
  // The layer of a book's preview lies over the shelves without hiding them.
  const parDessus = dessus ? enElement(dessus).filter(({ nom }) => nom !== 'CoucheDeLApercu') : [];
  return parDessus.length > 0 ? parDessus : enElement(contenu);
}

beforeEach(viderLaBibliotheque);

test.each([1, 2, 3])('whatever a reader touches, a page of something that exists shows (walk %i)', async (graine) => {
  remplirLaBibliotheque();
  acquerirLaBarre();
  const hasard = hasardDe(graine);
  const auHasard = <T>(liste: readonly T[]): T => liste[Math.floor(hasard() * liste.length)]!;
  const unId = (table: string, condition = '1') =>
    auHasard(base.toutes<{ id: string }>(`SELECT id FROM ${table} WHERE ${condition} ORDER BY id`))?.id ?? '';
  const unTitre = () => `Trouvé ${Math.floor(hasard() * 1000)}`;

  const pile = { vidages: 0, vider() {}, issueHorsDuBilan() {} } as unknown as PilesDuRouteur['livres'];
  const piles = { livres: pile, etagere: pile };
  const depart = { onglet: 'accueil', premierLancementAMontrer: false, mode: 'couverture' } as const;
  const routeur = creerLeRouteur(etatDeDepart({ ...depart, affichageDuCarnet: 'date' }), () => piles);

  /** What each screen says when it calls back. Those that say nothing are not listed. */
  const PAROLES: Record<string, (proprietes: Proprietes) => unknown[] | null> = {
    onOuvrirLivre: () => [unId('livres')],
    onOuvrirEnvie: () => [unId('livres', "etatLecture = 'envie'")],
    onOuvrir: () => [unId('livres')],
    onOuvrirAuteur: () => [unId('auteurs')],
    onOuvrirMaison: () => [unId('editeurs')],
    'FicheLivre.onOuvrirCollection': () => [unId('editeurs'), 'Blanche', 'Fiche livre'],
    onOuvrirCollection: () => ['Blanche', 'Fiche maison'],
    onOuvrirEtagere: () => [unId('etageres')],
    onOuvrirTrace: () => [unId('carnet')],
    onSupprimer: ({ livre }) =>
      (livre as { etatLecture: string }).etatLecture === 'envie' ? null : [{ avecLesFiches: hasard() < 0.5 }],
    onSupprimerLEnvie: ({ livre }) => ((livre as { etatLecture: string }).etatLecture === 'envie' ? [] : null),
    'FicheAuteur.onSupprime': ({ auteurId }) => (supprimerAuteur(auteurId as string).ok ? [] : null),
    'FicheMaison.onSupprime': ({ maisonId }) => (supprimerMaison(maisonId as string).ok ? [] : null),
    onReunie: ({ maisonId }) => {
      const reunion = reunirMaisons(maisonId as string, unId('editeurs'));
      return reunion.ok ? [reunion] : null;
    },
    onSupprimee: ({ etagereId }) => (supprimerEtagere(etagereId as string).ok ? [] : null),
    onAjouter: ({ nom }) =>
      nom === undefined
        ? [{ titre: unTitre(), auteur: hasard() < 0.8 ? 'Ana Sol' : '' }, auHasard(['À lire', 'Lu', 'envie'])]
        : [auHasard(['Scanner', 'Photo', 'Saisir'])],
    onAjouterEdition: () => [unId('livres'), { titre: unTitre(), auteur: 'Ana Sol' }],
    onAjoute: () => [unLivre({ titre: unTitre() }), { envie: false }],
    onTerminer: () => [null],
    'Accueil.onTerminer': () => [unId('livres')],
    onRafale: () => [[]],
    onLu: () => [{ texte: unTitre() }],
    'Bilan.onChercher': () => ['c1', unTitre()],
    onCreer: () => [unTitre()],
    onFini: () => [{ livres: Math.floor(hasard() * 2) }, 'Fini.'],
    'ChoisirLesLivres.onRanger': () => [[unId('livres')]],
    onValider: () => [{ nom: unTitre(), description: '' }],
    onMessage: () => ['Un mot.'],
    onFiltrer: () => [{ libelle: 'France', ids: [], parPublication: false }],
    onEcarte: () => [{ id: '', retirees: [] }],
    onOuvrirDecouvrir: () => ['cle'],
    onOuvrirDecouverteSansLivre: () => [{ cle: 'cle', verifiees: { livres: [] } }],
    onOuvrirMesEnvies: () => [false],
    onChercherUnLivre: () => [unTitre()],
    onChercherDansMesLivres: () => [unTitre()],
    onVoirLesEnviesTrouvees: () => [unTitre()],
    onSelection: () => [auHasard(['partager', null])],
    onAjoutOuvert: () => [false],
    onEcranDeSeance: () => [hasard() < 0.5],
    onRecherche: () => [unTitre()],
    onStatut: () => [[]],
  };

  const pas: string[] = [];
  const vues = new Set<string>();
  for (let rang = 0; rang < 4000; rang += 1) {
    refermerCeQuiEstParti(routeur);
    const etat = routeur.etat();
    const page = pageAMontrer(etat, laBarreEstAcquise);
    const contexte: Contexte = { routeur, etat, cameraRefusee: false, ouvertureFinie: true, onRecommencer: () => {} };
    const dessinee: PageDessinee = PAGES[page](contexte);
    const chemin = pas.slice(-8).join(' → ');
    expect(dessinee.contenu, chemin).not.toBeNull();
    expect(
      etat.pileDesFiches.filter((fiche) => !existe(fiche)),
      chemin,
    ).toEqual([]);

    const { nom, proprietes } = auHasard(ecransEnVue(dessinee));
    vues.add(nom);
    const avecMessage = !dessinee.pleinEcran && etat.texte !== '';
    if (avecMessage && hasard() < 0.3) {
      pas.push(`message « ${etat.texte} »`);
      if (etat.actionDuMessage && hasard() < 0.7) routeur.agir();
      else routeur.laisserPasserLeMessage();
    } else if (!dessinee.pleinEcran && !dessinee.sansBarre && hasard() < 0.15) {
      const onglet = auHasard(['accueil', 'bibliotheque', 'etagere', 'carnet'] as const);
      pas.push(onglet);
      routeur.changer((actuel) => allerA(actuel, onglet));
    } else {
      const geste = auHasard(Object.keys(proprietes).filter((cle) => cle.startsWith('on') && proprietes[cle]));
      const paroles = (PAROLES[`${nom}.${geste}`] ?? PAROLES[geste] ?? (() => []))(proprietes);
      pas.push(`${nom}.${geste}`);
      // No screen offers what isn't there.
      if (paroles && !paroles.includes('')) await (proprietes[geste] as (...dites: unknown[]) => unknown)(...paroles);
    }
    if (base.premiere<{ n: number }>('SELECT COUNT(*) AS n FROM livres')!.n < 6) remplirLaBibliotheque();
  }
  // A walk that stays in one room proves nothing.
  expect(vues.size).toBeGreaterThan(22);
});
