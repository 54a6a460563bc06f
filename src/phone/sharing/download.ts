import { nomDe } from '../data/addresses';
import { lireLesOctets } from '../data/files';

/** What a browser does with a file that leaves the app. */
export function telechargerDansLeNavigateur(adresse: string, type: string): void {
  const lien = document.createElement('a');
  lien.href = URL.createObjectURL(new Blob([new Uint8Array(lireLesOctets(adresse))], { type }));
  lien.download = nomDe(adresse);
  lien.click();
  // The browser reads the address after the click.
  setTimeout(() => URL.revokeObjectURL(lien.href), 60_000);
}
