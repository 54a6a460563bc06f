// What the journeys have in Node alone: the phone's layout engine is WebAssembly, which phones themselves can't run.
import { PageDeYoga } from './phone/layout';
import { Ecran } from './phone/views';

Ecran.mettreEnPage = () => new PageDeYoga();
