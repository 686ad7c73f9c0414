import { type QueryClient, queryOptions } from '@tanstack/react-query';
import type { PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import type { Sending } from '../../../core/form/use_questions';
import { alsoKept, kindAbout } from '../../../core/offline/kept_copy';
import { rereadAlerts } from '../../workspace/tasks/clinical_alerts';

/** All pregnancies of a patient, in the order of the backend. */
export const pregnancyOverviewProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['pregnancy_overview', patientId],
    queryFn: async () => (await callAppRpc('pregnancy_overview', { p_patient: patientId })) ?? [],
  });

/** The same to be written about where there is no network: a birth doesn't wait for one. */
export const keptPregnanciesProvider = (patientId: string) =>
  alsoKept(kindAbout('preg', patientId), pregnancyOverviewProvider(patientId));

/** Lets every page that shows a patient's pregnancies read them again. */
export function reloadPregnancyOverview(patientId: string, holders: QueryClient): void {
  void holders.invalidateQueries({ queryKey: pregnancyOverviewProvider(patientId).queryKey });
}

/** An entry of the overview, as the procedures that write to it take it. */
export const idOf = ({ id }: PregnancySummary): string => String(id);

/** The one that is followed now, or that ended with the last birth. */
export const currentPregnancy = (all: readonly PregnancySummary[]): PregnancySummary | undefined =>
  all.find(({ status }) => status === 'ONGOING' || status === 'DELIVERED');

export const explainPregnancy = refusalSentences({
  VALUE_OUT_OF_PLAUSIBLE_RANGE: [
    'Valeur impossible : vérifiez la saisie.',
    'Impossible value: please check your entry.',
  ],
  SECONDARY_VALUE_INVALID: [
    'La tension diastolique doit être plus basse que la systolique.',
    'The diastolic pressure must be lower than the systolic one.',
  ],
  MEASURED_AT_OUT_OF_RANGE: [
    'Date impossible : vérifiez la saisie.',
    'Impossible date: please check your entry.',
  ],
  ALREADY_EXISTS: [
    "Quelqu'un d'autre l'a déjà enregistré. Fermez pour voir le dossier à jour.",
    'Somebody else has already recorded it. Close to see the record as it is now.',
  ],
});

interface Part<Row, Sent> {
  /** What of the pregnancies was made by this. */
  rowsOf: (all: readonly PregnancySummary[]) => readonly Row[];
  isSame: (row: Row, sent: Sent) => boolean;
  create: (sent: Sent) => Promise<unknown>;
}

/** Adds something to the record of a patient's pregnancies, once, and reads that again. */
export async function addToRecord<Row, Sent>(
  patientId: string,
  { createOnce }: Pick<Sending, 'createOnce'>,
  holders: QueryClient,
  part: Part<Row, Sent>,
  sent: Sent,
): Promise<void> {
  const list = pregnancyOverviewProvider(patientId);
  try {
    await createOnce({ list, ...part }, sent);
    rereadAlerts(holders);
  } finally {
    // After a refusal too: somebody else may have been faster.
    reloadPregnancyOverview(patientId, holders);
  }
}

/** The rows of one pregnancy. */
export const rowsIn =
  <Row>(pregnancyId: string, rowsOf: (pregnancy: PregnancySummary) => readonly Row[] | null) =>
  (all: readonly PregnancySummary[]): readonly Row[] =>
    all.filter((pregnancy) => idOf(pregnancy) === pregnancyId).flatMap((each) => rowsOf(each) ?? []);
