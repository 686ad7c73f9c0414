import { queryOptions } from '@tanstack/react-query';
import {
  isOpenPrescription,
  type PrescriptionTrackingRow,
  type TrackedItemRow,
} from '../../../../contract/pharmacy/my_prescriptions';
import type {
  PrescriptionItemRow,
  PrescriptionTables,
  PrescriptionVersionRow,
} from '../../../../contract/pharmacy/prescriptions';
import { currentHolders } from '../../../core/account/holders';
import { onboardingStateProvider } from '../../../core/account/onboarding';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { signedInUserId } from '../../../core/backend/stored_session';
import { keptCopy, onlyOne, readCachedSnapshot } from '../../../core/offline/kept_copy';
import { allergiesLike } from '../../../core/patient/allergies_like';
import { allergiesProvider } from '../../../core/patient/known_allergies';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';

type Prescription = PrescriptionTables['prescriptions'];
type Version = Omit<PrescriptionVersionRow, 'status' | 'prescription_items'> & {
  prescription_items: PrescriptionItemRow[] | null;
};

interface PrescriptionRows {
  rx: Prescription[] | null;
  versions: Version[] | null;
  /** What was bought and taken; null when that couldn't be read. */
  tracking: PrescriptionTrackingRow[] | null;
  /** What each patient bears badly; an older copy of the phone has none. */
  allergies?: Record<string, string[]> | null;
}

/** One signed version of a prescription, with what has become of it. */
export interface MyPrescriptionEntry {
  status: string;
  patientId: string | null;
  version: Version;
  tracking: PrescriptionTrackingRow | null;
  allergies: readonly string[];
}

const versionColumns =
  'id, prescription_id, valid_until, signed_at, qr_token, prescription_items(id, line_no, medication_name, strength, form, dose_text, frequency_text, duration_days)';

async function readVersions(prescriptionIds: string[]): Promise<Version[]> {
  if (prescriptionIds.length === 0) return [];
  const { rest } = await readBackendClient();
  const signed = rest.from('prescription_versions').select(versionColumns).eq('status', 'SIGNED');
  return (await signed.in('prescription_id', prescriptionIds).throwOnError()).data;
}

export const readTracking = async (): Promise<PrescriptionTrackingRow[]> =>
  (await callAppRpc('my_prescriptions_status')) ?? [];

/** By patient. What names nobody counts as the signed-in person's own, as it does on the page. */
async function readAllergies(prescriptions: readonly Prescription[]): Promise<Record<string, string[]>> {
  const holders = currentHolders();
  const { patientId: ownId } = await holders.fetchQuery(onboardingStateProvider);
  const patientIds = [...new Set(prescriptions.map(({ patient_id }) => patient_id ?? ''))];
  const known = patientIds.map(async (id) => {
    const allergies = await holders.fetchQuery(allergiesProvider(id || (ownId ?? '')));
    return [id, allergies.map(({ substance }) => substance)] as const;
  });
  return Object.fromEntries(await Promise.all(known));
}

const copyKind = 'prescriptions';

/** Without what was read before, a medicine that harms her would look like any other on a slow line. */
async function allergiesReadBefore(): Promise<PrescriptionRows['allergies']> {
  const kept = await readCachedSnapshot(copyKind, signedInUserId()).catch(() => null);
  return (kept?.data as PrescriptionRows | undefined)?.allergies;
}

async function loadMyPrescriptions(): Promise<PrescriptionRows> {
  const { rest } = await readBackendClient();
  const prescriptions = rest.from('prescriptions').select('*');
  const newestFirst = prescriptions.order('created_at', { ascending: false, nullsFirst: false });
  const tracking = readTracking().catch(() => null);
  const { data: rx } = await newestFirst.throwOnError();
  const allergies = readAllergies(rx).catch(() => null);
  const versions = await readVersions(rx.map(({ id }) => id));
  // A code must be shown also when nobody knows what was bought.
  const orNothing = <Known>(late: Promise<Known>) => withTimeLimit(late, 3_000).catch(() => null);
  const [known, bears] = await Promise.all([orNothing(tracking), orNothing(allergies)]);
  return { rx, versions, tracking: known, allergies: bears ?? (await allergiesReadBefore()) };
}

export const joinPrescriptionEntries = ({
  rx,
  versions,
  tracking,
  allergies,
}: PrescriptionRows): MyPrescriptionEntry[] =>
  (rx ?? []).flatMap(({ id, status, patient_id }) =>
    (versions ?? [])
      .filter(({ prescription_id }) => prescription_id === id)
      .map((version) => ({
        status,
        patientId: patient_id ?? null,
        version,
        tracking: tracking?.find(({ prescription_id }) => prescription_id === id) ?? null,
        allergies: allergies?.[patient_id ?? ''] ?? [],
      })),
  );

/** Those of the signed-in person and of whom she represents, the newest first; without a network the phone's copy. */
export const myPrescriptionsProvider = queryOptions({
  queryKey: ['my_prescriptions'],
  queryFn: keptCopy(copyKind, loadMyPrescriptions, onlyOne),
  staleTime: 0,
  refetchOnWindowFocus: true,
  select: ({ data, savedAt }) => ({
    entries: joinPrescriptionEntries(data),
    offlineSavedAt: savedAt,
    isTracked: data.tracking != null,
    areAllergiesKnown: Boolean(data.allergies),
  }),
});

/** How far she has come with it; the backend's word counts. */
export function prescriptionStage({ status, tracking }: MyPrescriptionEntry): string {
  if (tracking?.stage) return tracking.stage;
  return status === 'SIGNED' ? 'to_buy' : status.toLowerCase();
}

/** Whether a pharmacy still takes it: until its last day ends where she is. */
export function isValid({ status, version }: MyPrescriptionEntry, now = localNow()): boolean {
  const lastDay = parseDateText(version.valid_until);
  return isOpenPrescription(status) && lastDay != null && formatIsoDate(lastDay) >= formatIsoDate(now);
}

export interface PrescriptionLine extends PrescriptionItemRow {
  /** Null when nothing is known of it. */
  tracked: TrackedItemRow | null;
}

export const linesOf = ({ version, tracking }: MyPrescriptionEntry): PrescriptionLine[] =>
  (version.prescription_items ?? [])
    .toSorted((one, other) => one.line_no - other.line_no)
    .map((item) => ({
      ...item,
      tracked: tracking?.items?.findLast(({ item_id }) => item_id === item.id) ?? null,
    }));

/** The medicines that she may not bear, each with the allergies that speak against it. */
export const unsafeLines = ({ version, allergies }: MyPrescriptionEntry) =>
  (version.prescription_items ?? []).flatMap(({ medication_name: medicine }) => {
    const against = allergiesLike(
      medicine,
      allergies.map((substance) => ({ substance })),
    );
    return against.length > 0
      ? { medicine, allergies: against.map(({ substance }) => substance).join(', ') }
      : [];
  });

/** How much of it was bought, and the names of what is missing. */
export function progressOf(entry: MyPrescriptionEntry) {
  const lines = linesOf(entry);
  const total = entry.tracking?.items_total ?? lines.length;
  const bought = entry.tracking?.items_bought ?? 0;
  return {
    total,
    bought,
    percent: total === 0 ? 0 : Math.round((bought * 100) / total),
    stillToBuy: lines
      .filter(({ tracked }) => tracked?.bought === false)
      .map(({ medication_name }) => medication_name),
  };
}
