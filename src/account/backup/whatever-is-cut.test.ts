import { afterEach, expect, test, vi } from 'vitest';
import { TelephoneALui, unMauvaisReseau } from '../../../tests/bad-network';
import { hasard } from '../../../tests/libraries/invented-books';
import { copieEnLigne, LEA } from '../../../tests/phone-in-node';
import { RelaisDuBanc } from '../../../tests/relay';
import { etatDeLaCarte } from '../rules/backup/state-words';
import { lEtatEstAJour } from '../rules/your-data';

const GESTES = 250;

afterEach(() => vi.useRealTimers());

test.each([1, 2, 3, 4, 5, 6])(
  'whatever is cut, the copy ends up equal to the library, and is never called up to date before (seed %i)',
  { timeout: 180_000 },
  async (graine) => {
    // No call times out by itself: its answer comes when the test lets it.
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
    const tirer = hasard(graine);
    const relais = new RelaisDuBanc();
    const reseau = unMauvaisReseau(relais, hasard(100 + graine));
    const telephone = await new TelephoneALui().allumer();
    let { app } = telephone;
    let adresse = LEA;
    let numero = 0;
    const livres = Array.from({ length: 120 }, (_, i) => app.unLivre({ titre: `Tome ${i}` }));
    const traces: string[] = [];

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
    const gestes: [poids: number, faire: () => unknown][] = [
      [3, () => livres.push(app.unLivre({ titre: `Nouveau ${numero++}` }))],
      [5, () => app.base.lancer('UPDATE livres SET titre = ? WHERE id = ?', `Titre ${numero++}`, livres[tirer(3)])],
      [3, () => traces.push(app.uneTraceEnFichier(unLivre(), `trace-${numero++}.${tirer(2) ? 'jpg' : 'm4a'}`).id)],
      [2, () => app.supprimerDuCarnet(traces.splice(tirer(traces.length || 1), 1)[0] ?? '')],
      [1, () => app.ecrirePrenom(`Léa ${numero++}`)],
      [14, regarder],
      [3, () => void app.sauvegarderMaintenant()],
      [14, reseau.repondre],
      [1, () => relais.fermerLesSessions()],
      [3, () => app.laSessionEstLa() || seConnecter(adresse)],
      [1, () => seConnecter(adresse === LEA ? 'ana@exemple.fr' : LEA)],
      [
        1,
        async () => {
          ({ app } = await telephone.allumer());
          telephone.faire(() => void app.reprendreLaSauvegarde());
        },
      ],
    ];
    const sac = gestes.flatMap(([poids, faire]) => Array.from({ length: poids }, () => faire));

    await telephone.faire(() => seConnecter(LEA));
    let foisAJour = 0;
    for (let geste = 0; geste < GESTES; geste += 1) {
      await telephone.faire(sac[tirer(sac.length)]!);
      await reseau.laisserFaire();
      if (!aJour()) continue;
      foisAJour += 1;
      verifier();
    }
    expect(foisAJour).toBeGreaterThan(0);

    // From here on the reader only signs in if they must, and opens the app.
    reseau.seCalmer();
    await vi.waitUntil(
      async () => {
        await reseau.laisserFaire();
        if (!app.laSessionEstLa()) await seConnecter(adresse);
        regarder();
        await reseau.laisserFaire();
        return aJour();
      },
      { timeout: 60_000 },
    );
    verifier();
    relais.fermer();
  },
);
