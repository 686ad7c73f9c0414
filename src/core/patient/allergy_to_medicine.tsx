import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { usePickLocalized } from '../text/language';
import { InfoNote } from '../ui/facts/info_note';
import { allergiesLike } from './allergies_like';
import { allergiesProvider } from './known_allergies';

interface AllergyToMedicineProps {
  patientId: string;
  medicine: string | null;
}

/** Beside a medicine that a patient gets: which of her allergies speaks against it. */
export function AllergyToMedicine({ patientId, medicine }: AllergyToMedicineProps) {
  const pickLocalized = usePickLocalized();
  const found = allergiesLike(medicine ?? '', useQuery(allergiesProvider(patientId)).data ?? []);
  if (found.length === 0) return null;
  const substances = found.map(({ substance }) => substance).join(', ');
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="red">
      <strong>{pickLocalized(`Allergie notée : ${substances}`, `Recorded allergy: ${substances}`)}</strong>
    </InfoNote>
  );
}
