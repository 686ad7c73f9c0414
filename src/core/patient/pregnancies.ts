import { queryOptions } from '@tanstack/react-query';
import type { PregnancySummary } from '../../../contract/maternity/pregnancies';
import { callAppRpc } from '../backend/backend';
import { alsoKept, kindAbout } from '../offline/kept_copy';
import { parseDateText } from '../text/dates';
import { beginningOf } from './pregnancy_beginning';

/** All pregnancies of a patient, in the order of the backend. */
export const pregnancyOverviewProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['pregnancy_overview', patientId],
    queryFn: async () => (await callAppRpc('pregnancy_overview', { p_patient: patientId })) ?? [],
  });

/** The same to be written about where there is no network: a birth doesn't wait for one. */
export const keptPregnanciesProvider = (patientId: string) =>
  alsoKept(kindAbout('preg', patientId), pregnancyOverviewProvider(patientId));

/** Whatever followed a birth began after it. Nobody knows when one began that ended without any date. */
const beganAt = (pregnancy: PregnancySummary): number =>
  (beginningOf(pregnancy) ?? parseDateText(pregnancy.delivery?.delivered_at))?.getTime() ?? Number.NaN;

/** The one that is followed now, or the last one, however it ended. */
export const currentPregnancy = (all: readonly PregnancySummary[]): PregnancySummary | undefined =>
  all.find(({ status }) => status === 'ONGOING') ??
  all.reduce<PregnancySummary | undefined>(
    (last, next) => (last && !(beganAt(next) > beganAt(last)) ? last : next),
    undefined,
  );
