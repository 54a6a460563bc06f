import { createElement, Fragment, type ReactElement } from 'react';

/** Nothing is drawn in a unit test. */
export function TexteAMesurer(): ReactElement {
  return createElement(Fragment);
}
