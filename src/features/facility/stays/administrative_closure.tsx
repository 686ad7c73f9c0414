/*
 * Closes a stay for the administration in two steps: a sheet asks where the patient has gone, then
 * a prompt asks for an optional reason. Nothing is sent before the second step, and both of its
 * outcomes end in the same `close`, with the reason or with `null`. The page below must still be
 * open after each step for the work to go on without an answer.
 */
import type { DischargeDestination, StayRow } from '../../../../contract/facility/stays';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen, type OpenPage, pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { pickLocalized as pickNow, usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { explainFacilityChange, type FacilityChange } from '../console/facility_reads';
import { dischargeDestinations } from './facility_stays';

/** Ends the administration's part of a stay: where the patient has gone, and a reason if there is one. */
export async function closeAdministratively(
  below: OpenPage,
  stay: StayRow,
  change: FacilityChange,
): Promise<void> {
  const destination = await pushView<DischargeDestination>(
    <DischargeDestinationSheet stay={stay} />,
    'sheet',
  );
  // A sheet closed without a choice gives no destination, and then the stay is left untouched.
  if (!destination || !isPageOpen(below)) return;
  // Shared by the prompt and by the way without a reason, so both send the same destination.
  const close = (p_reason: string | null) =>
    change(
      callAppRpc('close_admission_admin', { p_admission: stay.id, p_destination: destination, p_reason }),
    );
  // `undefined` means that no reason was sent, be it by "No reason" or because the prompt went
  // away; the check below tells the two apart.
  const reason = await promptText({
    keptAs: `closure ${stay.id}`,
    title: pickNow('Motif administratif', 'Administrative reason'),
    about: `${stay.patient} • ${dischargeDestinations.label(pickNow, destination)}. ${pickNow(
      'Le séjour est clôturé avec ou sans motif.',
      'The stay is closed with or without a reason.',
    )}`,
    label: pickNow('Facultatif', 'Optional'),
    saveLabel: pickNow('Clôturer', 'Close'),
    cancelLabel: pickNow('Sans motif', 'No reason'),
    explain: explainFacilityChange,
    send: close,
  });
  // Only the reason is given up. Whoever was taken away from the page has decided nothing.
  if (reason === undefined && isPageOpen(below)) await close(null).catch(showErrorSnack);
}

/**
 * Closing the page with a code is what hands the destination to the `pushView` that waits for it.
 */
function DischargeDestinationSheet({ stay }: { stay: StayRow }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  return (
    <DialogFrame title={pickLocalized('Clôture administrative', 'Administrative closure')}>
      <p>{`${stay.patient} • ${stay.department}`}</p>
      {Object.entries(dischargeDestinations.options).map(([code, label]) => (
        <ListRow key={code} title={text(label)} onPress={() => page.close(code)} />
      ))}
    </DialogFrame>
  );
}
