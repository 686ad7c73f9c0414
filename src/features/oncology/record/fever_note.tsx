import { usePickLocalized } from '../../../core/text/language';
import { savedReading } from '../../measurements/readings/evaluations';
import { SuddenDangerNote } from '../../measurements/readings/sudden_danger_note';

/** For somebody under treatment who says that she shivers; it stands there for a day. */
export const FeverNote = () => (
  <SuddenDangerNote text={savedReading.label(usePickLocalized(), 'FEVER_IN_TREATMENT')} />
);
