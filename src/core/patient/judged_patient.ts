import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { mayBePregnantAt } from '../../../contract/maternity/pregnancies';
import { type JudgedPatient, situationsAt } from '../../../contract/measurements/judgement';
import { keptFamilyProvider } from '../account/kept_family';
import { keptPatientsProvider } from '../account/kept_patients';
import { onboardingStateProvider } from '../account/onboarding';
import { userIdOrNull } from '../backend/stored_session';
import { type KeptCopy, kindAbout, readCachedSnapshot } from '../offline/kept_copy';
import { localNow, serverNow } from '../state/server_clock';
import { lastPeriodDateProvider } from './last_period';
import { ownPregnancy } from './own_pregnancy';
import { keptPregnanciesProvider } from './pregnancies';
import { keptRecordProvider } from './record_overview';
import { keptTreatmentProvider } from './treatments';

export interface KnownPatient extends JudgedPatient {
  /** Nobody has told this phone of a pregnancy, but there may be one. */
  mayBePregnant: boolean;
}

const yearLength = 365.25 * 86_400_000;
const yearsSince = (day: string): number => (serverNow().getTime() - Date.parse(day)) / yearLength;

/** What is shown, or was read last on this phone: whoever is in danger doesn't wait for a network. */
async function remembered<Data>(shown: KeptCopy<Data> | undefined, kind: string): Promise<Data | null> {
  if (shown) return shown.data;
  const kept = await readCachedSnapshot(kind, userIdOrNull() ?? '').catch(() => null);
  return (kept?.data as Data | undefined) ?? null;
}

interface Person {
  sex: string | null;
  /** Each day on which she may be born; none of somebody whom this phone doesn't know. */
  birthdays: (string | null)[];
  /** By which she counts the weeks of a pregnancy herself. */
  lastPeriod?: Date | null;
}

async function personOf(holders: QueryClient, patientId: string): Promise<Person> {
  const shown = holders.getQueryData.bind(holders);
  if (shown(onboardingStateProvider.queryKey)?.patientId === patientId) {
    const record = await remembered(shown(keptRecordProvider.queryKey), 'record');
    const lastPeriod = await holders.ensureQueryData(lastPeriodDateProvider).catch(() => null);
    return {
      sex: record?.sex ?? null,
      // Whoever has an account of her own is judged like every grown-up.
      birthdays: [record?.date_of_birth ?? null],
      lastPeriod,
    };
  }
  const family = await remembered(shown(keptFamilyProvider.queryKey), 'family');
  const relative = family?.find(({ patient_id }) => patient_id === patientId);
  if (relative) return { sex: null, birthdays: [relative.date_of_birth] };
  const patients = await remembered(shown(keptPatientsProvider.queryKey), 'patients');
  const patient = patients?.find((each) => each.patientId === patientId);
  if (!patient) return { sex: null, birthdays: [] };
  // Of her patients a professional's phone knows the year alone.
  const { birthYear: year } = patient;
  return { sex: null, birthdays: year ? [`${year}-01-01`, `${year}-12-31`] : [null] };
}

/**
 * What this phone knows of a patient to judge her readings by, with or without a network; more than one where she may be
 * younger or older, and none where it doesn't know her: a child mustn't be taken for a grown-up.
 */
export async function knownPatients(holders: QueryClient, patientId: string): Promise<KnownPatient[]> {
  const [{ sex, birthdays, lastPeriod = null }, pregnancies, treatment] = await Promise.all([
    personOf(holders, patientId),
    remembered(
      holders.getQueryData(keptPregnanciesProvider(patientId).queryKey),
      kindAbout('preg', patientId),
    ),
    remembered(holders.getQueryData(keptTreatmentProvider(patientId).queryKey), kindAbout('onco', patientId)),
  ]);
  const known = (pregnancies ?? []).map(({ status, delivery }) => ({
    status,
    deliveredAt: delivery?.delivered_at ?? null,
  }));
  const situations = situationsAt(
    serverNow().toISOString(),
    ownPregnancy(lastPeriod, pregnancies ?? [], localNow())
      ? [...known, { status: 'ONGOING', deliveredAt: null }]
      : known,
    treatment?.plans ?? [],
  );
  return birthdays.map((bornOn) => ({
    bornOn,
    situations,
    mayBePregnant:
      sex === 'FEMALE' &&
      !situations.includes('pregnancy') &&
      (bornOn == null || mayBePregnantAt(yearsSince(bornOn))),
  }));
}

/** Reads what readings are judged by, for when there is no network. */
export async function readJudgedPatient(holders: QueryClient, patientId: string): Promise<void> {
  const isOwn = holders.getQueryData(onboardingStateProvider.queryKey)?.patientId === patientId;
  if (isOwn) await holders.prefetchQuery(keptRecordProvider);
  else await holders.prefetchQuery(keptFamilyProvider);
  const isMan = isOwn && holders.getQueryData(keptRecordProvider.queryKey)?.data.sex === 'MALE';
  await Promise.all([
    !isMan && holders.prefetchQuery(keptPregnanciesProvider(patientId)),
    holders.prefetchQuery(keptTreatmentProvider(patientId)),
  ]);
}

/** The same for a page on which somebody measures. */
export function useJudgedPatient(patientId: string | null): void {
  const holders = useQueryClient();
  useEffect(() => {
    if (patientId) void readJudgedPatient(holders, patientId);
  }, [holders, patientId]);
}
