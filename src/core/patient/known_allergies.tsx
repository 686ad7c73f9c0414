import { queryOptions, useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { readBackendClient } from '../backend/backend';
import { usePickLocalized } from '../text/language';
import { InfoNote } from '../ui/facts/info_note';
import { AsyncContent } from '../ui/pages/async_content';

export const allergiesProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['allergies', patientId],
    queryFn: async () => {
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('allergies')
        .select('substance, reaction')
        .eq('patient_id', patientId)
        .throwOnError();
      return data;
    },
    refetchOnWindowFocus: 'always',
    staleTime: 0,
  });

/** What a patient mustn't be given, for whoever decides on a treatment. */
export function KnownAllergies({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const allergies = useQuery(allergiesProvider(patientId));
  return (
    <div data-holds-rows hidden={allergies.data?.length === 0}>
      <AsyncContent
        of={allergies}
        failure={pickLocalized(
          "Les allergies connues n'ont pas pu être lues.",
          'The known allergies could not be read.',
        )}
      >
        {(rows) =>
          rows.length > 0 && (
            <InfoNote icon={<IcRoundWarningAmber />} tone="red">
              {pickLocalized('Allergies connues : ', 'Known allergies: ')}
              <strong>
                {rows
                  .map(({ substance, reaction }) => (reaction ? `${substance} (${reaction})` : substance))
                  .join(', ')}
              </strong>
            </InfoNote>
          )
        }
      </AsyncContent>
    </div>
  );
}
