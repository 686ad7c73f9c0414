import { useQueryClient } from '@tanstack/react-query';
import type { MenstrualFlow } from '../../../../contract/maternity/cycle';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import type { Wording } from '../../../core/text/wording';
import { BleedingNote } from './bleeding_note';

const flows: Readonly<Record<MenstrualFlow, Wording>> = {
  SPOTTING: ['Traces', 'Spotting'],
  LIGHT: ['Léger', 'Light'],
  MEDIUM: ['Moyen', 'Medium'],
  HEAVY: ['Abondant', 'Heavy'],
};

const questions = [
  { kind: 'select', look: 'chips', name: 'flow', label: ['Flux', 'Flow'], options: flows, assumed: 'MEDIUM' },
  { kind: 'consent', name: 'pain', label: ['Douleurs (règles douloureuses)', 'Pain (painful period)'] },
] as const satisfies Questions;

interface CycleDaySheetProps {
  day: string;
  /** She is pregnant: it can't be a period. */
  isBleeding: boolean;
}

/** Logs a day of her period. */
export function CycleDaySheet({ day, isBleeding }: CycleDaySheetProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="cycle_day"
      about={day}
      title={`${isBleeding ? pickLocalized('Saignement le ', 'Bleeding on ') : pickLocalized('Règles le ', 'Period on ')}${format.date(day)}`}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      save={async ({ flow, pain }) => {
        await callAppRpc('set_menstrual_day', { p_day: day, p_on: true, p_flow: flow, p_pain: pain });
        await holders.invalidateQueries({ queryKey: ['cycle_report'] });
      }}
    >
      {isBleeding && <BleedingNote />}
    </FormDialog>
  );
}
