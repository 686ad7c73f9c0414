import { useQuery } from '@tanstack/react-query';
import IcOutlineHotel from '~icons/ic/outline-hotel';
import IcRoundCircle from '~icons/ic/round-circle';
import IcRoundLogout from '~icons/ic/round-logout';
import type {
  BedBoardRoomRow,
  BedBoardService,
  BedRow,
  SettableBedState,
} from '../../../../contract/facility/beds';
import type { PlannedAdmissionRow } from '../../../../contract/facility/stays';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { ActionSheet } from '../console/action_sheet';
import { explainFacilityChange, useFacilityChange } from '../console/facility_reads';
import { reservationsProvider } from '../stays/facility_stays';
import { bedName, bedStates, currentStaysProvider, nextBedStates, roomName } from './bed_board';
import { CurrentStayPicker } from './current_stay_picker';

export interface BedPlace {
  facilityId: string;
  bed: BedRow;
  /** Every room may have a bed A. */
  room: BedBoardRoomRow;
  service: BedBoardService;
}

/** What can be done with a bed, as far as its state allows it. */
export const openBedActions = (place: BedPlace): void =>
  void pushView(<BedActionSheet {...place} />, 'sheet');

function BedActionSheet(place: BedPlace) {
  const { facilityId, bed } = place;
  const room = roomName(place.room);
  const { id, label, state, since, admission_id } = bed;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const change = useFacilityChange(facilityId);
  const stateLabel = (code: string) => bedStates.label(pickLocalized, code);
  const title = `${pickLocalized('Lit', 'Bed')} ${label} • ${stateLabel(state)}`;
  const setBedStatus = (p_status: SettableBedState, p_note: string | null) =>
    change(callAppRpc('set_bed_status', { p_bed: id, p_status, p_note }));
  function askWhy() {
    page.close();
    void promptText({
      keptAs: `bed ${id}`,
      title: pickLocalized('Indisponible', 'Unavailable'),
      about: `${room} • ${pickLocalized('Lit', 'Bed')} ${label}`,
      label: pickLocalized('Motif', 'Reason'),
      required: true,
      explain: explainFacilityChange,
      send: (reason) => setBedStatus('UNAVAILABLE', reason),
    });
  }
  function chooseStay() {
    page.close();
    void pushView(<CurrentStayPicker {...place} />, 'sheet');
  }
  return (
    <ActionSheet title={title}>
      {(send, busy) => (
        <>
          <p>{`${place.service.department} • ${room}`}</p>
          {since != null && <p>{`${pickLocalized('depuis', 'since')} ${format.dateTime(since)}`}</p>}
          {state === 'RESERVED' && <ReservedFor {...place} />}
          {state === 'OCCUPIED' && admission_id != null ? (
            <>
              <Occupant facilityId={facilityId} admissionId={admission_id} />
              <ListRow
                leading={<IcRoundLogout />}
                title={pickLocalized('Libérer le lit', 'Release bed')}
                disabled={busy}
                onPress={() =>
                  send(
                    () =>
                      change(callAppRpc('release_bed', { p_admission: admission_id, p_reason: 'RELEASED' })),
                    `${room} / ${label} • ${pickLocalized('Lit libéré.', 'Bed released.')}`,
                  )
                }
              />
            </>
          ) : (
            <ListRow
              leading={<IcOutlineHotel />}
              title={pickLocalized('Attribuer à un séjour en cours', 'Assign to a current stay')}
              disabled={busy}
              onPress={chooseStay}
            />
          )}
          {nextBedStates(state).map((next) => (
            <ListRow
              key={next}
              leading={<IcRoundCircle />}
              tone={bedStates.tone(next)}
              title={stateLabel(next)}
              disabled={busy}
              onPress={
                next === 'UNAVAILABLE'
                  ? askWhy
                  : () => send(() => setBedStatus(next, null), `${room} / ${label} • ${stateLabel(next)}`)
              }
            />
          ))}
        </>
      )}
    </ActionSheet>
  );
}

/** Whose bed it is: nobody frees it by a label alone. */
function Occupant({ facilityId, admissionId }: { facilityId: string; admissionId: string }) {
  const pickLocalized = usePickLocalized();
  const stays = useQuery(currentStaysProvider(facilityId));
  return (
    <AsyncContent name={pickLocalized('Patient dans ce lit', 'Patient in this bed')} of={stays}>
      {(rows) => {
        const stay = rows.find(({ id }) => id === admissionId);
        return stay && <strong>{`${stay.patient} • ${stay.department}`}</strong>;
      }}
    </AsyncContent>
  );
}

/** Who is expected in it, or has come and has no stay in a bed yet. */
function ReservedFor({ facilityId, bed, room, service }: BedPlace) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const planned = useQuery(reservationsProvider(facilityId));
  const isHere = (row: PlannedAdmissionRow) =>
    row.bed === bedName(room, bed) && row.department === service.department;
  return (
    <AsyncContent name={pickLocalized('Pour qui il est réservé', 'For whom it is reserved')} of={planned}>
      {(rows) =>
        rows.filter(isHere).map(({ id, patient_label, planned_for, status }) => (
          <p key={id}>
            {pickLocalized('Réservé pour', 'Reserved for')} <strong>{patient_label}</strong>
            {` • ${
              status === 'ADMITTED'
                ? pickLocalized('patient arrivé', 'patient arrived')
                : format.dateTime(planned_for)
            }`}
          </p>
        ))
      }
    </AsyncContent>
  );
}
