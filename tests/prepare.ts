import { preparer } from '../src/phone/start';

// The store opens while its modules load: the engine must be there before any test file.
await preparer();
