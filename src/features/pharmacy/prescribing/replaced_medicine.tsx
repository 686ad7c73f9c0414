import { type QueryClient, useQuery } from '@tanstack/react-query';
import IcOutlineLocalPharmacy from '~icons/ic/outline-local-pharmacy';
import { professionalWorklistProvider } from '../../../core/account/professional_worklist';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';

const longestAnswer = 10_000;

/** Names what a pharmacy hasn't got, and what it has, as long as its request waits for an answer. */
export function ReplacedMedicineNote({ requestId }: { requestId: string }) {
  const pickLocalized = usePickLocalized();
  const { data } = useQuery(professionalWorklistProvider);
  const request = data?.find(({ itemId }) => itemId === requestId);
  if (!request) return null;
  const { medication, proposed } = request.detail;
  return (
    <InfoNote icon={<IcOutlineLocalPharmacy />} tone="orange">
      {typeof medication === 'string'
        ? pickLocalized(`À remplacer : ${medication}.`, `To replace: ${medication}.`)
        : pickLocalized(
            'Une pharmacie demande un autre médicament pour ce patient.',
            'A pharmacy asks for another medicine for this patient.',
          )}
      {typeof proposed === 'string' &&
        ` ${pickLocalized(`La pharmacie propose : ${proposed}.`, `The pharmacy suggests: ${proposed}.`)}`}
    </InfoNote>
  );
}

/** What is left to do once the new medicine is prescribed; nothing where the backend has closed the request itself. */
export async function warnOfOldPrescription(
  holders: QueryClient,
  requestId: string,
): Promise<Wording | null> {
  const reading = holders.fetchQuery(professionalWorklistProvider);
  const waiting = await withTimeLimit(reading, longestAnswer).catch(() => null);
  if (waiting && !waiting.some(({ itemId }) => itemId === requestId)) return null;
  return [
    "L'ancienne ordonnance reste valable : dites au patient de ne plus acheter le médicament remplacé.",
    'The old prescription stays valid: tell the patient not to buy the replaced medicine any more.',
  ];
}
