import { createContext } from 'react';

/** False while the app's opening plays. A window or a keyboard would stand above it: what opens by itself waits. */
export const OuvertureFinie = createContext(true);
