import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { authorisedPatientsProvider } from '../account/authorised_patients';
import { usePickLocalized } from '../text/language';
import { useWording } from '../text/wording';
import { InfoNote } from '../ui/facts/info_note';
import { allergiesProvider, KnownAllergies } from './known_allergies';
import { unknownAllergies } from './unknown_allergies';

/**
 * The patient's allergies, for whoever decides on a treatment. That none are found doesn't mean that she has none: her
 * record may be closed to who looks, or have been opened for somebody whom nobody knew.
 */
export function AllergiesToAsk({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const patients = useQuery(authorisedPatientsProvider).data;
  const allergies = useQuery(allergiesProvider(patientId)).data;
  const patient = patients?.find((each) => each.patientId === patientId);
  const isUnknown = patient?.provisional && allergies?.length === 0;
  return (
    <>
      <KnownAllergies patientId={patientId} />
      {patients && (!patient || isUnknown) && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
          {patient
            ? text(unknownAllergies)
            : pickLocalized(
                "Vous n'avez pas accès au dossier de ce patient : demandez-lui ses allergies.",
                "You don't have access to this patient's record: ask about allergies.",
              )}
        </InfoNote>
      )}
    </>
  );
}
