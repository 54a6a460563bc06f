// Views as React hands them to Android, for tests of the phone that the journeys make up.
import type { Vue } from '../android/phone/tree';

let tags = 0;
export const vue = (nom: string, props: Vue['props'], ...enfants: Vue[]): Vue => ({
  tag: ++tags,
  nom,
  props,
  enfants,
  fibre: { stateNode: { canonical: { currentProps: {} } } },
});
export const boite = (props: Vue['props'], ...enfants: Vue[]) => vue('RCTView', props, ...enfants);
export const texte = (mots: string, props: Vue['props'] = {}) =>
  vue('RCTText', { fontFamily: 'Karla_400Regular', fontSize: 16, ...props }, vue('RCTRawText', { text: mots }));
export const liste = (hauteur: number, contenu: Vue, props: Vue['props'] = {}) =>
  vue('RCTScrollView', { height: hauteur, overflow: 'scroll', ...props }, boite({}, contenu));
export const fenetre = (...contenu: Vue[]) => vue('RCTModalHostView', {}, ...contenu);
