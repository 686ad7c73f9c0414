import { useQueryClient } from '@tanstack/react-query';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { earliestPeriod, keepLastPeriod, lastPeriodDateProvider } from '../../core/patient/last_period';
import { formatIsoDate } from '../../core/text/dates';
import { usePickLocalized } from '../../core/text/language';

const questions = [
  {
    kind: 'date',
    name: 'day',
    label: ['Premier jour des dernières règles', 'First day of last period'],
    required: true,
    range: (today) => ({ first: formatIsoDate(earliestPeriod(today)), last: formatIsoDate(today) }),
  },
] as const satisfies Questions;

/** Asks for the one date from which a pregnancy is followed. */
export function LastPeriodDialog({ known }: { known: Date | null }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="last_period"
      about={null}
      title={pickLocalized('Premier jour des dernières règles', 'First day of last period')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      start={known ? { day: formatIsoDate(known) } : {}}
      save={async ({ day }) => {
        await keepLastPeriod(day);
        await holders.invalidateQueries(lastPeriodDateProvider);
      }}
    />
  );
}
