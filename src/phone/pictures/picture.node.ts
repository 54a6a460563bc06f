import { createElement, Fragment, type ReactElement } from 'react';
import type { Taille } from '../types';

/** Nothing is drawn in a unit test. */
export function PhotoAffichee(): ReactElement {
  return createElement(Fragment);
}

export async function tailleDe(): Promise<Taille | null> {
  return null;
}
