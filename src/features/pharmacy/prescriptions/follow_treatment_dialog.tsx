import { useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { push } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { TimeField } from '../../../core/ui/fields/time_field';
import { doseTimesIn, sameTime } from '../frequency';
import { medicineTitle } from '../registry/medicine_words';
import { myPrescriptionsProvider, type PrescriptionLine, readTracking } from './my_prescriptions';
import { howToTake } from './prescription_words';

interface FollowTreatmentDialogProps {
  line: PrescriptionLine;
  /** Where the treatments of whom it was prescribed to stand. */
  treatments: PageLocation;
  /** Whose medicine it is, when it isn't the reader's own. */
  patientName?: string;
}

const questions = [
  {
    kind: 'own',
    name: 'times',
    read: (times) => (Array.isArray(times) ? times.map(textOf) : []),
    view: <ReminderTimes />,
  },
] as const satisfies Questions;

/** Begins the treatment with one medicine, at the hours at which she wants to be reminded of it. */
export function FollowTreatmentDialog({ line, treatments, patientName }: FollowTreatmentDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const prescribed = doseTimesIn(line.frequency_text ?? '');

  async function addTreatmentReminder(times: readonly string[]) {
    // It may have begun on another phone, at the pharmacy, or by a first try whose answer was lost.
    const tracked = (await readTracking()).flatMap(({ items }) => items ?? []);
    const isFollowed = tracked.some(({ item_id, treatment }) => item_id === line.id && treatment != null);
    if (!isFollowed) {
      await callAppRpc('create_plan_from_prescription', {
        p_item: line.id,
        p_reminder_times: [...new Set(times)].sort(),
      });
    }
    // Until the list knows of it, it would offer the same treatment again.
    await holders.invalidateQueries(myPrescriptionsProvider);
    showMessageSnack(
      isFollowed
        ? pickLocalized(
            'Ce traitement est déjà dans « Mes traitements ».',
            'This treatment is already in “My medicines”.',
          )
        : pickLocalized('Rappel ajouté à « Mes traitements ».', 'Reminder added to “My medicines”.'),
      {
        label: pickLocalized('Suivi de cure', 'Treatment follow-up'),
        onPress: () => void push(treatments),
      },
    );
  }

  return (
    <FormDialog
      name="reminder times"
      about={line.id}
      title={pickLocalized('Heure du rappel', 'Reminder time')}
      subject={patientName}
      saveLabel="OK"
      questions={questions}
      start={{ times: prescribed.length > 0 ? prescribed : ['08:00'] }}
      isReady={({ times }) => !times.includes('') && new Set(times).size === times.length}
      save={({ times }) => addTreatmentReminder(times)}
    >
      <div>
        <strong>{medicineTitle(line.medication_name, line.strength, line.form)}</strong>
        <p>{howToTake(pickLocalized, line)}</p>
      </div>
    </FormDialog>
  );
}

function ReminderTimes() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { value, change } = useFormField('times');
  const times = value as string[];
  return times.map((time, index) => (
    <TimeField
      key={index}
      label={pickLocalized('Heure', 'Time') + (times.length > 1 ? ` ${index + 1}` : '')}
      value={time}
      error={time && times.indexOf(time) < index ? text(sameTime) : null}
      onChange={(changed) => change(times.with(index, changed))}
    />
  ));
}
