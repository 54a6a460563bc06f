import { estLa } from '../../phone/pictures/image';
import { PORTE_DES_COUVERTURES } from '../../shell/relay/addresses';
import { leRelaisEstRegle } from '../../shell/rules/relay-answers';

/** Photos are read online, once the phone has made them smaller. */
export function laLectureEstPossible(): boolean {
  return leRelaisEstRegle(PORTE_DES_COUVERTURES) && estLa();
}
