import IcOutlineInfo from '~icons/ic/outline-info';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';

/** Devices belong to their owner: a mother who comes from her child's page would believe otherwise. */
export function OwnRecordNote() {
  const pickLocalized = usePickLocalized();
  if (useRepresentedPatient() == null) return null;
  return (
    <InfoNote icon={<IcOutlineInfo />} tone="orange">
      {pickLocalized('Ces mesures vont dans votre propre dossier.', 'These readings go to your own record.')}
    </InfoNote>
  );
}
