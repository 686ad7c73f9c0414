import { queryOptions, useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { currentHolders } from '../account/holders';
import { onboardingStateProvider } from '../account/onboarding';
import { readBackendClient } from '../backend/backend';
import { alsoKept, kindAbout } from '../offline/kept_copy';
import { usePickLocalized } from '../text/language';
import { useWording } from '../text/wording';
import { InfoNote } from '../ui/facts/info_note';
import { AsyncContent } from '../ui/pages/async_content';
import { notedAllergiesProvider } from './noted_allergies';
import { recordOverviewProvider } from './record_overview';
import { unreadAllergies } from './unknown_allergies';

interface KnownAllergy {
  substance: string;
  reaction: string | null;
}

const plainSubstance = (substance: string): string => substance.trim().toLowerCase();

/** With this code the database says that nobody may read a table. */
const noRight = '42501';

/** What the record says besides; undefined where it is closed to who asks. */
async function readNoted(patientId: string): Promise<readonly KnownAllergy[] | undefined> {
  const holders = currentHolders();
  const { patientId: ownId } = await holders.fetchQuery(onboardingStateProvider);
  if (patientId === ownId) return (await holders.fetchQuery(recordOverviewProvider)).allergies;
  const noted = await holders.fetchQuery(notedAllergiesProvider(patientId));
  return noted?.map((substance) => ({ substance, reaction: null }));
}

async function readAllergies(patientId: string): Promise<KnownAllergy[]> {
  const { rest } = await readBackendClient();
  const listed = rest.from('allergies').select('substance, reaction').eq('patient_id', patientId);
  const { data, error } = await listed;
  if (error && error.code !== noRight) throw error;
  // The table may only take entries in, or show each person her own.
  const noted = await readNoted(patientId).catch((failure) => {
    if (data?.length) return undefined;
    throw failure;
  });
  if (error && !noted) throw error;
  const known = new Set(data?.map(({ substance }) => plainSubstance(substance)));
  return [...(data ?? []), ...(noted ?? []).filter(({ substance }) => !known.has(plainSubstance(substance)))];
}

export const allergiesProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['allergies', patientId],
    queryFn: () => readAllergies(patientId),
    refetchOnWindowFocus: 'always',
    staleTime: 0,
  });

/** The same to be looked at. A family is asked for them where there is no network. */
export const keptAllergiesProvider = (patientId: string) =>
  alsoKept(kindAbout('alrg', patientId), allergiesProvider(patientId));

/** What a patient mustn't be given, for whoever decides on a treatment. */
export function KnownAllergies({ patientId }: { patientId: string }) {
  const text = useWording();
  const allergies = useQuery(allergiesProvider(patientId));
  return (
    <div data-holds-rows hidden={allergies.data?.length === 0}>
      <AsyncContent of={allergies} failure={text(unreadAllergies)}>
        {(rows) => rows.length > 0 && <AllergyNote allergies={rows} />}
      </AsyncContent>
    </div>
  );
}

export function AllergyNote({ allergies }: { allergies: readonly KnownAllergy[] }) {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="red">
      {pickLocalized('Allergies connues : ', 'Known allergies: ')}
      <strong>
        {allergies
          .map(({ substance, reaction }) => (reaction ? `${substance} (${reaction})` : substance))
          .join(', ')}
      </strong>
    </InfoNote>
  );
}
