import { ADRESSE_DU_RELAIS } from '../../shell/relay/addresses';
import { leRelaisEstRegle } from '../../shell/rules/relay-answers';

export const lesPropositionsSontReglees = () => leRelaisEstRegle(ADRESSE_DU_RELAIS);
