import { assurerLeJournal } from './backup/journal';
import { messageDe } from './rules/texts';
import { migrerLesEnvies } from './wishes/old-wishes';

// The last steps of the start-up, which need the store itself. Whoever reads the library loads this file first.

try {
  const bilan = migrerLesEnvies();
  if (bilan) {
    console.log(
      `Migration : ${bilan.migrees} envie(s) devenues des livres ; ${bilan.deCote.length} gardée(s) de côté.`,
    );
  }
} catch (erreur) {
  // The wishes stay in their former table until the next launch.
  console.warn(`Migration des envies au démarrage : ${messageDe(erreur)}`);
}

// A table that this start-up rebuilt has lost the triggers that tell the online copy of its changes.
assurerLeJournal();
