import { useQuery } from '@tanstack/react-query';
import IcOutlineHotel from '~icons/ic/outline-hotel';
import IcRoundLogout from '~icons/ic/round-logout';
import type { BedRow, SettableBedState } from '../../../../contract/facility/beds';
import type { StayRow } from '../../../../contract/facility/stays';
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
import { bedStates, currentStaysProvider, nextBedStates } from './bed_board';

interface BedProps {
  facilityId: string;
  bed: BedRow;
  /** Every room may have a bed A. */
  room: string;
}

/** What can be done with a bed, as far as its state allows it. */
export const openBedActions = (facilityId: string, bed: BedRow, room: string): void =>
  void pushView(<BedActionSheet facilityId={facilityId} bed={bed} room={room} />, 'sheet');

function BedActionSheet({ facilityId, bed, room }: BedProps) {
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
    void pushView(<CurrentStayPicker facilityId={facilityId} bed={bed} room={room} />, 'sheet');
  }
  return (
    <ActionSheet title={title}>
      {(send, busy) => (
        <>
          <p>{room}</p>
          {since !== null && <p>{`${pickLocalized('depuis', 'since')} ${format.dateTime(since)}`}</p>}
          {state === 'OCCUPIED' && admission_id !== null ? (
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
              leading={bedStates.icon(next)}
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

const withoutBedFirst = (stays: readonly StayRow[]): StayRow[] =>
  [...stays].sort((one, other) => Number(one.bed !== null) - Number(other.bed !== null));

/** Who gets the bed; a patient who has another one leaves it. */
function CurrentStayPicker({ facilityId, bed, room }: BedProps) {
  const pickLocalized = usePickLocalized();
  const change = useFacilityChange(facilityId);
  const stays = useQuery(currentStaysProvider(facilityId));
  return (
    <ActionSheet title={`${pickLocalized('Lit', 'Bed')} ${bed.label} • ${room}`}>
      {(send, busy) => (
        <AsyncContent
          of={stays}
          isEmpty={(rows) => rows.length === 0}
          empty={pickLocalized('Aucun séjour en cours.', 'No current stay.')}
        >
          {(rows) =>
            withoutBedFirst(rows).map((stay) => (
              <ListRow
                key={stay.id}
                title={stay.patient}
                subtitle={`${stay.department} • ${stay.bed ?? pickLocalized('sans lit', 'no bed')}`}
                disabled={busy}
                onPress={() =>
                  send(
                    () => change(callAppRpc('assign_bed', { p_bed: bed.id, p_admission: stay.id })),
                    `${stay.patient} • ${room} / ${bed.label}`,
                  )
                }
              />
            ))
          }
        </AsyncContent>
      )}
    </ActionSheet>
  );
}
