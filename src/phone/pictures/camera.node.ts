import { createElement, Fragment, type ReactElement } from 'react';
import type { Droit } from '../types';

export async function lireLeDroit(): Promise<Droit> {
  return 'refuse';
}

export async function demanderLeDroit(): Promise<Droit> {
  return 'refuse';
}

export function VueDeLaCamera(): ReactElement {
  return createElement(Fragment);
}
