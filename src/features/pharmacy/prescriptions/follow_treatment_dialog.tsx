import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { callAppRpc } from '../../../core/backend/backend';
import { push } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { TimeField } from '../../../core/ui/fields/time_field';
import { doseTimesIn } from '../frequency';
import { medicineTitle } from '../registry/medicine_words';
import { myPrescriptionsProvider, type PrescriptionLine, readTracking } from './my_prescriptions';
import { howToTake } from './prescription_words';

interface FollowTreatmentDialogProps {
  line: PrescriptionLine;
  /** Where the treatments of whom it was prescribed to stand. */
  treatments: PageLocation;
}

/** Begins the treatment with one medicine, at the hours at which she wants to be reminded of it. */
export function FollowTreatmentDialog({ line, treatments }: FollowTreatmentDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const frequency = line.frequency_text ?? '';
  const [times, setTimes] = useState(() => {
    const prescribed = doseTimesIn(frequency);
    return prescribed.length > 0 ? prescribed : ['08:00'];
  });

  async function follow() {
    // It may have begun on another phone, at the pharmacy, or by a first try whose answer was lost.
    const tracked = (await readTracking()).flatMap(({ items }) => items ?? []);
    const isFollowed = tracked.some(({ item_id, treatment }) => item_id === line.id && treatment !== null);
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
            'Cette cure est déjà dans « Mes traitements ».',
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
    <SavingDialog
      title={pickLocalized('Heure du rappel', 'Reminder time')}
      saveLabel="OK"
      disabled={times.includes('')}
      save={follow}
    >
      <div>
        <strong>{medicineTitle(line.medication_name, line.strength, line.form)}</strong>
        <p>{howToTake(pickLocalized, line)}</p>
      </div>
      {times.map((time, index) => (
        <TimeField
          key={index}
          label={pickLocalized('Heure', 'Time') + (times.length > 1 ? ` ${index + 1}` : '')}
          value={time}
          onChange={(changed) => setTimes(times.with(index, changed))}
        />
      ))}
    </SavingDialog>
  );
}
