import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { callAppRpc } from '../../../core/backend/backend';
import { push } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { TimeField } from '../../../core/ui/fields/time_field';
import { myPrescriptionsProvider, readTracking } from './my_prescriptions';

interface FollowTreatmentDialogProps {
  itemId: string;
  /** Where the treatments of whom it was prescribed to stand. */
  treatments: PageLocation;
}

/** Begins the treatment with one medicine, at the hour at which she wants to be reminded of it. */
export function FollowTreatmentDialog({ itemId, treatments }: FollowTreatmentDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [time, setTime] = useState('08:00');

  async function follow() {
    // It may have begun on another phone, at the pharmacy, or by a first try whose answer was lost.
    const tracked = (await readTracking()).flatMap(({ items }) => items ?? []);
    const isFollowed = tracked.some(({ item_id, treatment }) => item_id === itemId && treatment !== null);
    if (!isFollowed) {
      await callAppRpc('create_plan_from_prescription', { p_item: itemId, p_reminder_times: [time] });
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
      disabled={time === ''}
      save={follow}
    >
      <TimeField label={pickLocalized('Heure', 'Time')} value={time} onChange={setTime} />
    </SavingDialog>
  );
}
