import { patientLocation } from '../../../core/account/patient_location';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';

interface OpenRecordButtonProps {
  patientId: string;
  name: string | null;
}

/** From an alert to the patient whom it is about. */
export function OpenRecordButton({ patientId, name }: OpenRecordButtonProps) {
  const pickLocalized = usePickLocalized();
  return (
    <OutlinedButton
      label={pickLocalized('Ouvrir le dossier', 'Open record')}
      onPress={() => push(patientLocation(patientId, name ?? ''))}
    />
  );
}
