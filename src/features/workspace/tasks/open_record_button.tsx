import { push } from '../../../core/navigation/page_stack';
import { patientLocation } from '../../../core/navigation/patient_location';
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
