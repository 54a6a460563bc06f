import { expect, test } from 'vitest';
import { PageDeYoga } from '../android/phone/layout';
import { aplatir, type Vue } from '../android/phone/tree';
import { boite, liste, texte } from './made-up-views';

const AFFICHAGE = { tailleDesTextes: 1, densite: 2.75 };

function cadresDe(page: PageDeYoga, racine: Vue) {
  page.disposer([racine], AFFICHAGE);
  return aplatir([racine]).map((vue) => page.cadreDe(vue));
}

test('after a change, every view lies where it would have lain from the start', () => {
  const page = new PageDeYoga();
  const pied = boite({ flexDirection: 'row', alignItems: 'baseline' }, texte('12'), texte('livres', { fontSize: 11 }));
  const rangees = ['Indiana', 'Aurélia'].map((titre) => boite({ padding: 8 }, texte(titre)));
  const ecran = (...dedans: Vue[]) => boite({ flex: 1 }, liste(300, boite({}, ...dedans)), pied);
  cadresDe(page, ecran(...rangees));
  const annonce = boite({ width: '40%' }, texte('Une annonce qui prend plusieurs lignes'));
  for (const change of [ecran(annonce, ...rangees), ecran(rangees[1]!), boite({ padding: 20 }, pied)]) {
    expect(cadresDe(page, change)).toEqual(cadresDe(new PageDeYoga(), change));
  }
});
