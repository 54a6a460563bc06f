import { preparer } from '../../src/phone/start';

// The phone layer on a page without the app, handed to the tests that write and read through it.
declare global {
  var couche: {
    etat: 'attend' | 'deja-ouverte' | 'prete';
    sqlite?: typeof import('../../src/phone/data/sqlite');
    files?: typeof import('../../src/phone/data/files');
    secrets?: typeof import('../../src/phone/data/secrets');
  };
}

globalThis.couche = { etat: 'attend' };
await preparer(() => {
  couche.etat = 'deja-ouverte';
});
const [sqlite, files, secrets] = await Promise.all([
  import('../../src/phone/data/sqlite'),
  import('../../src/phone/data/files'),
  import('../../src/phone/data/secrets'),
]);
globalThis.couche = { etat: 'prete', sqlite, files, secrets };
