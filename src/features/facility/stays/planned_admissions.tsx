import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineEvent from '~icons/ic/outline-event';
import type { PlannedAdmissionRow } from '../../../../contract/facility/stays';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import type { FacilityTabProps } from '../console/console_tab';
import { facilityServicesProvider } from '../services/facility_services';
import { useClosedService } from '../services/use_closed_service';
import { plannedAdmissionStatuses, plannedAdmissionsProvider, reservationsProvider } from './facility_stays';
import { openPlannedAdmissionForm } from './planned_admission_dialog';
import { openPlannedAdmissionOutcome } from './planned_admission_outcome';

/** In milliseconds: the list of two months is long, and the days in it are over. */
const earlierOnesHold = 900_000;

/** Who is expected, and what has become of whoever was. */
export function PlannedAdmissions({ facilityId }: FacilityTabProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const planned = useQuery(plannedAdmissionsProvider(facilityId));
  // Those whose day has passed, and of whom nobody has said what became of them.
  const { data: earlier = [] } = useQuery({
    ...reservationsProvider(facilityId),
    refetchInterval: earlierOnesHold,
  });
  const forgotten = earlier.filter(
    ({ id, status }) => status === 'PLANNED' && !planned.data?.some((row) => row.id === id),
  );
  const plan = useMutation({
    mutationFn: () => holders.fetchQuery(facilityServicesProvider(facilityId)),
    onSuccess(services) {
      const open = services.find(({ service_status }) => service_status === 'ACTIVE');
      if (open) openPlannedAdmissionForm(facilityId, open.id);
      else showMessageSnack(pickLocalized('Aucun service actif.', 'No active service.'));
    },
    onError: showErrorSnack,
  });
  return (
    <>
      <AsyncContent
        of={planned}
        isEmpty={(rows) => forgotten.length + rows.length === 0}
        empty={pickLocalized('Rien à afficher.', 'Nothing to show.')}
      >
        {(rows) => (
          <CardColumns inRows>
            {[...forgotten, ...rows].map((row) => (
              <PlannedAdmissionCard key={row.id} facilityId={facilityId} planned={row} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Planifier une admission', 'Plan an admission')}
          icon={<IcOutlineEvent />}
          busy={plan.isPending}
          onPress={plan.mutate}
        />
      </BottomBar>
    </>
  );
}

function PlannedAdmissionCard({ facilityId, planned }: FacilityTabProps & { planned: PlannedAdmissionRow }) {
  const { patient_label, department, planned_for, status, bed, status_reason } = planned;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const closed = useClosedService(facilityId)(department);
  const isClosed = status === 'PLANNED' && closed != null;
  return (
    <ListRow
      leading={<IcOutlineEvent />}
      tone={isClosed ? 'orange' : undefined}
      title={patient_label}
      subtitle={
        <>
          {[
            department,
            format.dateTime(planned_for),
            status,
            bed && `${pickLocalized('lit', 'bed')} ${bed}`,
            status_reason,
          ]
            .filter(Boolean)
            .join(' • ')}
          <span>
            {`\n${labelled(pickLocalized, plannedAdmissionStatuses.label(pickLocalized, status), isClosed ? closed : null)}`}
          </span>
        </>
      }
      onPress={status === 'PLANNED' ? () => openPlannedAdmissionOutcome(facilityId, planned) : undefined}
    />
  );
}
