import { jsonMapOrEmpty } from '../../../core/backend/json_map';
import { readPreference, writePreference } from '../../../core/state/preferences';
import { localNow } from '../../../core/state/server_clock';
import { foldForSearch } from '../../../core/text/fold_for_search';
import type { Wording } from '../../../core/text/wording';

/** What stands beside a value and is the same for the next patient. */
export interface SentLimits {
  unit: string;
  refLow: number | null;
  refHigh: number | null;
  critLow: number | null;
  critHigh: number | null;
}

/** From which age on other limits may hold, in years. */
const ageGroups = [0, 2, 6, 12, 18, 65];

interface AgeGroup {
  from: number;
  words: Wording;
}

/** Null where nobody knows how old she is: then no limits of others are proposed. */
export function ageGroupOf(birthYear: number | string | null, today = localNow()): AgeGroup | null {
  const age = today.getFullYear() - Number(birthYear ?? Number.NaN);
  const from = ageGroups.findLast((each) => age >= each);
  if (from === undefined) return null;
  const next = ageGroups[ageGroups.indexOf(from) + 1];
  const words: Wording = next
    ? [`de ${from} à ${next - 1} ans`, `${from} to ${next - 1} years old`]
    : [`à partir de ${from} ans`, `${from} years and older`];
  return { from, words };
}

const keptAs = (organisationId: string) => `tuvela.lab_limits.${organisationId}`;
const nameOf = (test: string, { from }: AgeGroup) => `${foldForSearch(test).trim()} ${from}`;

function readAll(organisationId: string) {
  try {
    return jsonMapOrEmpty(JSON.parse(readPreference(keptAs(organisationId)) ?? '{}'));
  } catch {
    return {};
  }
}

/** The unit and limits that this laboratory has last sent from here for a test and an age. */
export const limitsSentFor = (organisationId: string, test: string, group: AgeGroup): SentLimits | null =>
  (readAll(organisationId)[nameOf(test, group)] as SentLimits | undefined) ?? null;

/** They hold for a test, not for a patient: nothing here tells of anybody. */
export function keepLimits(organisationId: string, test: string, group: AgeGroup, sent: SentLimits): void {
  const all = { ...readAll(organisationId), [nameOf(test, group)]: sent };
  writePreference(keptAs(organisationId), JSON.stringify(all));
}
