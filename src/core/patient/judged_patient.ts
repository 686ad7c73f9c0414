import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { PregnancySummary } from '../../../contract/maternity/pregnancies';
import { type JudgedPatient, situationsAt } from '../../../contract/measurements/judgement';
import { mayBePregnant as fertileYears } from '../../../contract/measurements/limits';
import { isWithin } from '../../../contract/measurements/measurement_types';
import { keptFamilyProvider } from '../account/kept_family';
import { keptPatientsProvider } from '../account/kept_patients';
import { onboardingStateProvider } from '../account/onboarding';
import { signedInUserId } from '../backend/stored_session';
import { kindAbout, readCachedSnapshot } from '../offline/kept_copy';
import { localNow, serverNow } from '../state/server_clock';
import { lastPeriodDateProvider, termSince } from './last_period';
import { keptPregnanciesProvider } from './pregnancies';
import { keptRecordProvider } from './record_overview';
import { keptTreatmentProvider } from './treatments';

export interface KnownPatient extends JudgedPatient {
  /** Nobody has told this phone of a pregnancy, but there may be one. */
  mayBePregnant?: boolean;
}

const pregnanciesIn = (all: readonly PregnancySummary[]) =>
  all.map(({ status, delivery }) => ({ status, deliveredAt: delivery?.delivered_at ?? null }));

const now = () => serverNow().toISOString();
const yearLength = 365.25 * 86_400_000;
const yearsSince = (day: string): number => (serverNow().getTime() - Date.parse(day)) / yearLength;

/** The signed-in person herself; nothing is known of whoever has never had a network here. */
async function readOwnFacts(holders: QueryClient) {
  const record = await holders.ensureQueryData(keptRecordProvider).catch(() => null);
  const lastPeriod = await holders.ensureQueryData(lastPeriodDateProvider).catch(() => null);
  return {
    bornOn: record?.data.date_of_birth ?? null,
    sex: record?.data.sex ?? null,
    isCountingWeeks: lastPeriod !== null && termSince(lastPeriod, localNow()) !== null,
  };
}

/** Null of somebody whom this phone doesn't know: a child mustn't be taken for a grown-up. */
async function readFactsOf(holders: QueryClient, patientId: string) {
  const isOwn = holders.getQueryData(onboardingStateProvider.queryKey)?.patientId === patientId;
  if (isOwn) return readOwnFacts(holders);
  const family = await holders.ensureQueryData(keptFamilyProvider).catch(() => null);
  const relative = family?.data.find(({ patient_id }) => patient_id === patientId);
  return relative ? { bornOn: relative.date_of_birth, sex: null, isCountingWeeks: false } : null;
}

/**
 * What this phone knows of a patient for whom its owner acts, to judge her readings by: also without a network, as long
 * as it was read here once.
 */
export const judgedPatientProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['judged_patient', patientId],
    async queryFn({ client }): Promise<KnownPatient | null> {
      const facts = await readFactsOf(client, patientId);
      if (!facts) return null;
      const { bornOn, sex, isCountingWeeks } = facts;
      const isFertile = sex !== 'MALE' && (bornOn === null || isWithin(yearsSince(bornOn), fertileYears));
      const [pregnancies, treatment] = await Promise.all([
        isFertile ? client.fetchQuery(keptPregnanciesProvider(patientId)).catch(() => null) : null,
        client.fetchQuery(keptTreatmentProvider(patientId)).catch(() => null),
      ]);
      const known = pregnanciesIn(pregnancies?.data ?? []);
      const situations = situationsAt(
        now(),
        isCountingWeeks ? [...known, { status: 'ONGOING', deliveredAt: null }] : known,
        treatment?.data.plans ?? [],
      );
      const mayBePregnant = isFertile && sex === 'FEMALE' && !situations.includes('pregnancy');
      return { bornOn, situations, mayBePregnant };
    },
  });

/**
 * The same for a professional, as her phone remembers it: she looks into nobody's record by typing a value. Of her
 * patients it knows the year of birth alone, so that each is judged as on the first and on the last day of it.
 */
export async function rememberedPatients(
  holders: QueryClient,
  patientId: string,
): Promise<[KnownPatient, ...KnownPatient[]]> {
  const patients = await holders.ensureQueryData(keptPatientsProvider).catch(() => null);
  const year = patients?.data.find((patient) => patient.patientId === patientId)?.birthYear;
  const kept = await readCachedSnapshot(kindAbout('preg', patientId), signedInUserId()).catch(() => null);
  const situations = situationsAt(now(), pregnanciesIn((kept?.data ?? []) as PregnancySummary[]), []);
  if (!year) return [{ bornOn: null, situations }];
  return [
    { bornOn: `${year}-01-01`, situations },
    { bornOn: `${year}-12-31`, situations },
  ];
}
