import { afterEach, expect, test, vi } from 'vitest';
import { hasard } from '../../../tests/libraries/invented-books';
import { copieEnLigne, LEA, lancer, unTelephoneNeuf } from '../../../tests/phone-in-node';
import { internetDe, RelaisDuBanc } from '../../../tests/relay';
import { etatDeLaCarte } from '../rules/backup/state-words';
import { lEtatEstAJour } from '../rules/your-data';

const GESTES = 250;

afterEach(() => vi.useRealTimers());

const unTour = () => new Promise((suite) => setImmediate(suite));

/** The relay acts on requests in the order they left; their answers come in any order, or never. */
function unMauvaisReseau(relais: RelaisDuBanc, tirer: (parmi: number) => number) {
  const internet = internetDe(relais);
  const reseau = { calme: false, retenues: [] as (() => void)[], lancement: 0, auRelais: Promise.resolve() };
  vi.stubGlobal('fetch', async (...appel: Parameters<typeof fetch>) => {
    const { lancement } = reseau;
    const sort = reseau.calme || String(appel[0]).includes('/connexion/') ? -1 : tirer(10);
    if (sort === 0) throw new TypeError('Cut before the relay.');
    const enRoute = reseau.auRelais.then(() => internet(...appel));
    reseau.auRelais = enRoute.then(() => {});
    const reponse = await enRoute;
    if (sort === 2 || sort === 3) await new Promise<void>((lacher) => reseau.retenues.push(lacher));
    // An app that was killed hears nothing more.
    if (lancement !== reseau.lancement) await new Promise(() => {});
    if (sort === 1) throw new TypeError('Cut after the relay.');
    return reponse;
  });
  return reseau;
}

test.each([1, 2, 3, 4, 5, 6])(
  'whatever is cut, the copy ends up equal to the library, and is never called up to date before (seed %i)',
  { timeout: 180_000 },
  async (graine) => {
    // No call times out by itself: its answer comes when the test lets it.
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
    const tirer = hasard(graine);
    const relais = new RelaisDuBanc();
    const reseau = unMauvaisReseau(relais, hasard(100 + graine));
    let app = await unTelephoneNeuf();
    let adresse = LEA;
    let numero = 0;
    const livres = Array.from({ length: 120 }, (_, i) => app.unLivre({ titre: `Tome ${i}` }));
    const traces: string[] = [];

    /** Until the app waits for nothing but the answers that are held back. */
    async function laisserFaire() {
      for (let calmes = 0; calmes < 4; ) {
        const enCours = reseau.auRelais;
        await enCours;
        await unTour();
        calmes = enCours === reseau.auRelais ? calmes + 1 : 0;
      }
    }
    async function seConnecter(nouvelle: string) {
      adresse = nouvelle;
      await app.seConnecter(relais, adresse);
      void app.commencerLaSauvegarde().then(({ etat }) => etat && app.envoyerLeJournal());
    }
    function verifier() {
      expect(copieEnLigne(relais, adresse)).toEqual(app.bibliotheque());
      const cites = app.fichiersQueLaBibliothequeCite().map(({ nom }) => nom);
      expect(relais.sauvegardeDe(adresse)!.fichiers).toEqual(expect.arrayContaining(cites));
    }
    const aJour = () => lEtatEstAJour(etatDeLaCarte(app.etatDeLaSauvegarde()));

    const unLivre = () => livres[tirer(livres.length)]!;
    const regarder = () => {
      vi.setSystemTime(Date.now() + 15_000 * (1 + tirer(5)));
      void app.regarderLaSauvegarde();
    };
    const repondre = () => reseau.retenues.splice(tirer(reseau.retenues.length || 1), 1)[0]?.();
    const gestes: [poids: number, faire: () => unknown][] = [
      [3, () => livres.push(app.unLivre({ titre: `Nouveau ${numero++}` }))],
      [5, () => app.base.lancer('UPDATE livres SET titre = ? WHERE id = ?', `Titre ${numero++}`, livres[tirer(3)])],
      [3, () => traces.push(app.uneTraceEnFichier(unLivre(), `trace-${numero++}.${tirer(2) ? 'jpg' : 'm4a'}`).id)],
      [2, () => app.supprimerDuCarnet(traces.splice(tirer(traces.length || 1), 1)[0] ?? '')],
      [1, () => app.ecrirePrenom(`Léa ${numero++}`)],
      [14, regarder],
      [3, () => void app.sauvegarderMaintenant()],
      [14, repondre],
      [1, () => relais.fermerLesSessions()],
      [3, () => app.laSessionEstLa() || seConnecter(adresse)],
      [1, () => seConnecter(adresse === LEA ? 'ana@exemple.fr' : LEA)],
      [
        1,
        async () => {
          reseau.lancement += 1;
          app = await lancer();
          void app.reprendreLaSauvegarde();
        },
      ],
    ];
    const sac = gestes.flatMap(([poids, faire]) => Array.from({ length: poids }, () => faire));

    await seConnecter(LEA);
    let foisAJour = 0;
    for (let geste = 0; geste < GESTES; geste += 1) {
      await sac[tirer(sac.length)]!();
      await laisserFaire();
      if (!aJour()) continue;
      foisAJour += 1;
      verifier();
    }
    expect(foisAJour).toBeGreaterThan(0);

    // From here on the reader only signs in if they must, and opens the app.
    reseau.calme = true;
    for (const lacher of reseau.retenues.splice(0)) lacher();
    await vi.waitUntil(
      async () => {
        await laisserFaire();
        if (!app.laSessionEstLa()) await seConnecter(adresse);
        else if (!app.leJournalEstActif()) await app.reprendreLaSauvegarde();
        regarder();
        await laisserFaire();
        return aJour();
      },
      { timeout: 60_000 },
    );
    verifier();
    relais.fermer();
  },
);
