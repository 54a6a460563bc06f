import { afterEach, expect, test, vi } from 'vitest';
import { hasard } from '../../../tests/libraries/invented-books';
import { copieEnLigne, LEA } from '../../../tests/phone-in-node';
import { TelephoneDUneLectrice } from '../../../tests/readers-phone';
import { Intemperies } from './weather';

const FAUTES = Number(process.env.PAGELIN_FAUTES);
const GRAINES = process.env.PAGELIN_GRAINES!.split(' ').map(Number);
const PAS_RACONTES = 60;

const ecrire = console.log;
console.log = () => {};

afterEach(() => vi.useRealTimers());

const NOM = /trace-\d+\.\w+/g;

class Telephone extends TelephoneDUneLectrice {
  constructor(readonly nom: string) {
    super();
  }

  private leFichierEstBon = (nom: string) => this.app.documents()[nom]?.endsWith(nom) ?? false;

  fichiersCites = () => this.app.fichiersQueLaBibliothequeCite().map(({ nom }) => nom);

  /** The books, the traces, and the photos and voices that are there. */
  bibliotheque(): string[] {
    const cites = this.fichiersCites();
    return [...this.livres(), ...cites.map(laTraceDe), ...cites.filter(this.leFichierEstBon)];
  }

  rangee(): string[] {
    const textes = Object.values(this.app.documents('bibliotheques-rangees'));
    const cites = textes.flatMap((texte) => texte.match(NOM) ?? []);
    return [...this.ranges(), ...cites.map(laTraceDe), ...cites.filter(this.leFichierEstBon)];
  }

  /** Of which the sheet says that they will be lost with the phone's library. */
  fichiersSeulementIci(): string[] {
    const enLigne = new Set(this.app.fichiersConnusEnLigne());
    return this.fichiersCites().filter((nom) => !enLigne.has(nom));
  }
}

const laTraceDe = (nom: string) => `the trace of ${nom}`;

for (const graine of GRAINES) test(`storm ${graine}`, () => essuyer(graine));

async function essuyer(graine: number): Promise<void> {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  const pas: string[] = [];
  const noter = (unPas: string) => void pas.push(unPas);
  const ciel = new Intemperies(hasard(100 + graine), noter);
  await ciel.lancer();
  const bilan = await traverser(ciel, hasard(graine), noter).catch((erreur) => {
    const recit = pas.slice(-PAS_RACONTES).join('\n  ');
    ecrire(`Storm ${graine}: lost after ${ciel.total} faults  ← trop\nIts last steps:\n  ${recit}`);
    throw erreur;
  });
  const detail = [...ciel.fautes].map(([faute, fois]) => `${fois} ${faute}`).join(', ');
  ecrire(`Storm ${graine}: ${ciel.total} faults (${detail}); ${bilan}, none lost`);
  await ciel.fermer();
}

async function traverser(ciel: Intemperies, tirer: (parmi: number) => number, noter: (pas: string) => void) {
  const telephones = [new Telephone('A'), new Telephone('B')];
  for (const t of telephones) await t.allumer();
  /** What the reader wrote and has not taken away on purpose. */
  const voulus = new Set<string>();
  let numero = 0;

  function enLigne(): string[] {
    const { tables = {}, fichiers = [] } = ciel.garde.sauvegardeDe(LEA) ?? {};
    const traces = JSON.stringify(tables.carnet ?? []).match(NOM) ?? [];
    return [...(tables.livres ?? []).map(({ titre }) => String(titre)), ...traces.map(laTraceDe), ...fichiers];
  }
  const partout = () => new Set([...enLigne(), ...telephones.flatMap((t) => [...t.bibliotheque(), ...t.rangee()])]);
  const perdus = () => {
    const restent = partout();
    return [...voulus].filter((voulu) => !restent.has(voulu));
  };
  /** Of these, the reader was told that they would go for good. */
  const laisserPartir = (condamnes: readonly string[]) => {
    const partis = new Set(perdus());
    for (const condamne of condamnes) if (partis.has(condamne)) voulus.delete(condamne);
  };

  const unLivreDe = (t: Telephone) => {
    const livres = t.app.base.toutes<{ id: string; titre: string }>('SELECT id, titre FROM livres ORDER BY id');
    return livres[tirer(livres.length || 1)];
  };
  /** An identifier holds the millisecond in which it was made. */
  const unInstantPlusTard = () => vi.setSystemTime(Date.now() + 1);

  const actes: Record<string, [poids: number, faire: (t: Telephone) => unknown]> = {
    'adds a book': [
      6,
      (t) => {
        unInstantPlusTard();
        const titre = `Tome ${numero++}`;
        t.app.unLivre({ titre });
        voulus.add(titre);
      },
    ],
    'gives a book another title': [
      3,
      (t) => {
        const livre = unLivreDe(t);
        if (!livre) return;
        const titre = `Tome ${numero++}`;
        t.app.base.lancer('UPDATE livres SET titre = ? WHERE id = ?', titre, livre.id);
        voulus.delete(livre.titre);
        voulus.add(titre);
      },
    ],
    'keeps a photo or a voice': [
      4,
      (t) => {
        const livre = unLivreDe(t);
        if (!livre) return;
        unInstantPlusTard();
        const nom = `trace-${numero++}.${tirer(2) ? 'jpg' : 'm4a'}`;
        t.app.uneTraceEnFichier(livre.id, nom);
        voulus.add(nom).add(laTraceDe(nom));
      },
    ],
    'removes a trace': [
      1,
      (t) => {
        const trace = t.app.base.premiere<{ id: string }>('SELECT id FROM carnet');
        if (trace) retirer(t, () => t.app.supprimerDuCarnet(trace.id));
      },
    ],
    'removes a book': [
      1,
      (t) => {
        const livre = unLivreDe(t);
        if (livre) retirer(t, () => t.app.supprimerLivre(livre.id, { avecLesFiches: true }));
      },
    ],
    'saves now': [3, (t) => void t.app.sauvegarderMaintenant()],
    'signs in': [5, (t) => t.app.laSessionEstLa() || entrer(t)],
    'signs out and empties the phone': [
      2,
      (t) => {
        if (!t.app.laSessionEstLa()) return;
        ciel.compter('signed out');
        t.couvrir(async () => {
          const condamnes = [...t.rangee(), ...t.fichiersSeulementIci()];
          const sortie = await t.app.seDeconnecterEtViderCeTelephone();
          noter(`${t.nom} ${sortie.ok ? 'is empty' : `stays as it is: ${sortie.phrase}`}`);
          if (sortie.ok) laisserPartir(condamnes);
        });
      },
    ],
    'signs out': [
      1,
      (t) => {
        if (!t.app.laSessionEstLa()) return;
        ciel.compter('signed out');
        t.couvrir(() => t.app.seDeconnecterDeCeTelephone());
      },
    ],
    'empties the former phone': [
      1,
      (t) =>
        t.app.unAutreTelephoneSuitLeCompte() &&
        t.couvrir(async () => {
          const gardes = new Set(enLigne());
          const ici = [...t.bibliotheque(), ...t.rangee()];
          await t.app.viderLAncienTelephone();
          laisserPartir(ici.filter((nom) => !gardes.has(nom)));
        }),
    ],
  };
  const sac = Object.entries(actes).flatMap(([nom, [poids, faire]]) =>
    Array.from({ length: poids }, () => ({ nom, faire })),
  );

  function retirer(t: Telephone, faire: () => unknown): void {
    const avant = t.bibliotheque();
    faire();
    const apres = new Set(t.bibliotheque());
    for (const nom of avant) if (!apres.has(nom)) voulus.delete(nom);
  }
  function entrer(t: Telephone): void {
    // The relay sends ten codes a day to an address.
    vi.setSystemTime(Date.now() + 9_000_000);
    t.entrer(ciel.leCodeRecu);
  }
  function regarder(t: Telephone): void {
    vi.setSystemTime(Date.now() + 15_000 * (1 + tirer(5)));
    t.faire((app) => void app.regarderLaSauvegarde());
  }
  async function rouvrir(t: Telephone): Promise<void> {
    await t.allumer();
    t.faire((app) => void app.reprendreLaSauvegarde());
  }

  while (ciel.total < FAUTES) {
    const t = telephones[tirer(2)]!;
    const sort = tirer(40);
    const acte = sac[tirer(sac.length)]!;
    if (sort < 10) regarder(t);
    else if (sort < 20) ciel.avancer();
    else if (sort === 20) {
      noter(`${t.nom} is killed`);
      ciel.compter('phone killed');
      await rouvrir(t);
    } else if (sort === 21) {
      noter(`${t.nom} draws its screen anew`);
      t.redessiner();
    } else if (!t.occupe) {
      noter(`${t.nom} ${acte.nom}`);
      t.faire(() => acte.faire(t));
    }
    await ciel.laisserFaire();
    expect(perdus()).toEqual([]);
  }

  // From here on the reader keeps to one phone.
  noter('The storm is over');
  ciel.seCalmer();
  const gardien = telephones[tirer(2)]!;
  await rouvrir(gardien);
  await vi.waitUntil(
    async () => {
      await ciel.laisserFaire();
      if (!gardien.app.laSessionEstLa() && !gardien.occupe) entrer(gardien);
      regarder(gardien);
      await ciel.laisserFaire();
      const { enCours, enAttente, fichiersEnCours, photos, voix } = gardien.app.etatDeLaSauvegarde();
      const aFaire = enAttente + photos + voix;
      return gardien.app.leJournalEstActif() && !gardien.occupe && !enCours && !fichiersEnCours && aFaire === 0;
    },
    { timeout: 120_000 },
  );
  expect(perdus()).toEqual([]);
  await ciel.tuer();
  await ciel.lancer();
  const bibliotheque = gardien.app.bibliotheque();
  expect(copieEnLigne(ciel.garde)).toEqual(bibliotheque);

  const nouveau = await new Telephone('C').allumer();
  entrer(nouveau);
  await vi.waitUntil(() => ciel.laisserFaire().then(() => !nouveau.occupe), { timeout: 120_000 });
  expect(nouveau.app.bibliotheque()).toEqual(bibliotheque);
  expect(nouveau.bibliotheque().sort()).toEqual(gardien.bibliotheque().sort());
  const lignes = Object.values(bibliotheque).flat().length;
  return `${lignes} rows and ${gardien.fichiersCites().length} files came back on a new phone`;
}
