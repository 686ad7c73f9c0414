import type { QueryClient } from '@tanstack/react-query';
import type { PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { refusalSentences } from '../../../core/errors/refusal';
import type { Sending } from '../../../core/form/use_questions';
import { pregnancyOverviewProvider } from '../../../core/patient/pregnancies';
import { rereadAlerts } from '../../workspace/tasks/clinical_alerts';

/** Lets every page that shows a patient's pregnancies read them again. */
function reloadPregnancyOverview(patientId: string, holders: QueryClient): void {
  void holders.invalidateQueries({ queryKey: pregnancyOverviewProvider(patientId).queryKey });
}

/** An entry of the overview, as the procedures that write to it take it. */
export const idOf = ({ id }: PregnancySummary): string => String(id);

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
  /** When the backend has got it: then it goes out at once, also while the pregnancies can't be read. */
  madeAt?: (row: Row) => string;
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
