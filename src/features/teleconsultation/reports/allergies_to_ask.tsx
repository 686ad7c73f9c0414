import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import { KnownAllergies } from '../../../core/patient/known_allergies';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';

/**
 * The patient's allergies. Whoever sees her without being let into her record finds none there, which doesn't mean that
 * she has none.
 */
export function AllergiesToAsk({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const patients = useQuery(authorisedPatientsProvider).data;
  return (
    <>
      <KnownAllergies patientId={patientId} />
      {patients?.every((patient) => patient.patientId !== patientId) && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
          {pickLocalized(
            "Vous n'avez pas accès au dossier de ce patient : demandez-lui ses allergies.",
            "You don't have access to this patient's record: ask about allergies.",
          )}
        </InfoNote>
      )}
    </>
  );
}
