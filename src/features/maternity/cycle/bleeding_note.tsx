import { aboutSamePatient } from '../../../core/account/active_patient';
import { usePickLocalized } from '../../../core/text/language';
import { DangerNote } from '../../measurements/readings/danger_note';

/** What a pregnant woman who bleeds has to do, before anything is saved. The help is for her, also above a child's page. */
export function BleedingNote() {
  const pickLocalized = usePickLocalized();
  return aboutSamePatient(
    null,
    <DangerNote
      text={pickLocalized(
        'Saigner pendant une grossesse peut être dangereux pour vous et pour votre bébé. Allez dans un centre de santé maintenant, de jour comme de nuit.',
        'Bleeding during a pregnancy can be dangerous for you and your baby. Go to a health facility now, day or night.',
      )}
    />,
  );
}
