import { useQuery } from '@tanstack/react-query';
import IcOutlineCheckCircle from '~icons/ic/outline-check-circle';
import IcRoundCancel from '~icons/ic/round-cancel';
import IcRoundPersonOff from '~icons/ic/round-person-off';
import type { PlannedAdmissionOutcome, PlannedAdmissionRow } from '../../../../contract/facility/stays';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ActionSheet } from '../console/action_sheet';
import { explainFacilityChange, useFacilityChange } from '../console/facility_reads';
import { facilityServicesProvider } from '../services/facility_services';
import { plannedAdmissionStatuses } from './facility_stays';

interface PlannedAdmissionOutcomeSheetProps {
  facilityId: string;
  planned: PlannedAdmissionRow;
}

/** Notes what has become of somebody who was expected. */
export const openPlannedAdmissionOutcome = (facilityId: string, planned: PlannedAdmissionRow): void =>
  void pushView(<PlannedAdmissionOutcomeSheet facilityId={facilityId} planned={planned} />, 'sheet');

function PlannedAdmissionOutcomeSheet({ facilityId, planned }: PlannedAdmissionOutcomeSheetProps) {
  const { id, patient_label, department, planned_for } = planned;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const change = useFacilityChange(facilityId);
  const { data: services } = useQuery(facilityServicesProvider(facilityId));
  // Somebody of another department takes her in where this one has nobody.
  const hasNobody = services?.every(({ staff }) => staff === 0);
  const label = (status: PlannedAdmissionOutcome['status']) =>
    plannedAdmissionStatuses.label(pickLocalized, status);
  const settle = (p: PlannedAdmissionOutcome) =>
    change(callAppRpc('save_planned_admission', { p_org: facilityId, p_id: id, p }));
  function askWhy() {
    page.close();
    void promptText({
      keptAs: `planned_admission ${id}`,
      title: pickLocalized('Annulation', 'Cancellation'),
      // The button beside "OK" says the same word as the act itself.
      about: pickLocalized(
        `${patient_label} : l'admission sera annulée.`,
        `${patient_label}: the admission will be cancelled.`,
      ),
      label: pickLocalized('Motif', 'Reason'),
      required: true,
      explain: explainFacilityChange,
      send: (status_reason) => settle({ status: 'CANCELLED', status_reason }),
    });
  }
  return (
    <ActionSheet title={patient_label}>
      {(send, busy) => (
        <>
          <p>{`${department} • ${format.dateTime(planned_for)}`}</p>
          <ListRow
            leading={<IcOutlineCheckCircle />}
            title={label('ADMITTED')}
            subtitle={
              hasNobody &&
              pickLocalized(
                "Aucun soignant rattaché : personne ne l'accueillera avant que vous ayez déclaré votre personnel.",
                'No staff attached: nobody will take the patient in before you have declared your staff.',
              )
            }
            disabled={busy}
            onPress={() =>
              send(
                () => settle({ status: 'ADMITTED', status_reason: null }),
                `${patient_label} • ${label('ADMITTED')}`,
              )
            }
          />
          <ListRow
            leading={<IcRoundPersonOff />}
            title={label('NO_SHOW')}
            disabled={busy}
            onPress={() =>
              send(
                () => settle({ status: 'NO_SHOW', status_reason: null }),
                `${patient_label} • ${label('NO_SHOW')}`,
              )
            }
          />
          <ListRow
            leading={<IcRoundCancel />}
            tone="red"
            title={pickLocalized('Annuler', 'Cancel')}
            disabled={busy}
            onPress={askWhy}
          />
        </>
      )}
    </ActionSheet>
  );
}
