import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { StayRow } from '../../../../contract/facility/stays';
import { callAppRpc } from '../../../core/backend/backend';
import { usePage } from '../../../core/navigation/page_context';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { ListRow } from '../../../core/ui/lists/list_row';
import { isFound, ListSearch } from '../../../core/ui/lists/list_search';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { ActionSheet } from '../console/action_sheet';
import { explainFacilityChange, useFacilityChange } from '../console/facility_reads';
import type { BedPlace } from './bed_action_sheet';
import { bedBoardProvider, bedName, bedsOf, currentStaysProvider, roomName } from './bed_board';

/** Who gets the bed. Whoever lies in another one leaves it. */
export function CurrentStayPicker({ facilityId, bed, room, service }: BedPlace) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const change = useFacilityChange(facilityId);
  const stays = useQuery(currentStaysProvider(facilityId));
  const { data: services = [] } = useQuery(bedBoardProvider(facilityId));
  const [text, setText] = useState('');
  const place = bedName(room, bed);
  const isElsewhere = (stay: StayRow) => stay.department_id !== service.department_id;

  /** It was given to her already, and the answer alone was lost; another building may have a bed of that name. */
  const isHere = (stay: StayRow) =>
    bedsOf(services).some(({ id, admission_id }) => id === bed.id && admission_id === stay.id);

  const assign = (stay: StayRow) => change(callAppRpc('assign_bed', { p_bed: bed.id, p_admission: stay.id }));
  /** Asks before another bed becomes free, and before the nurses here have somebody among them whom they don't see. */
  async function askFirst(stay: StayRow) {
    const isMove = stay.bed != null;
    const isDone = await confirmAction({
      title: isMove
        ? pickLocalized('Changer de lit ?', 'Change beds?')
        : pickLocalized('Attribuer ce lit ?', 'Assign this bed?'),
      about: stay.patient,
      text: [
        isMove &&
          pickLocalized(
            `Ce patient est dans le lit « ${stay.bed} ». Ce lit sera libéré, et le patient aura le lit « ${place} » (${service.department}).`,
            `This patient is in bed “${stay.bed}”. That bed will be released, and the patient gets bed “${place}” (${service.department}).`,
          ),
        isElsewhere(stay) &&
          pickLocalized(
            `Ce patient reste au service « ${stay.department} » : les soignants de « ${service.department} » ne le voient pas sur leur tableau, tant que vous ne l'avez pas changé de service dans « Séjours ».`,
            `This patient stays with “${stay.department}”: the staff of “${service.department}” do not see them on their board until you move them to that service under “Stays”.`,
          ),
      ]
        .filter(Boolean)
        .join(' '),
      confirmLabel: isMove
        ? pickLocalized('Changer de lit', 'Change beds')
        : pickLocalized('Attribuer le lit', 'Assign bed'),
      act: () => assign(stay),
      explain: explainFacilityChange,
    });
    if (!isDone) return;
    showMessageSnack(`${stay.patient} • ${place}`);
    page.close();
  }
  return (
    <ActionSheet title={`${pickLocalized('Lit', 'Bed')} ${bed.label} • ${roomName(room)}`}>
      {(send, busy) => (
        <AsyncContent
          of={stays}
          isEmpty={(rows) => rows.length === 0}
          empty={pickLocalized('Aucun séjour en cours.', 'No current stay.')}
        >
          {(rows) => {
            const found = rows.filter(({ patient }) => isFound(text, patient));
            return (
              <>
                <p>{service.department}</p>
                <ListSearch
                  label={pickLocalized('Nom du patient', "Patient's name")}
                  count={rows.length}
                  found={found.length}
                  value={text}
                  onChange={setText}
                />
                {found.map((stay) => (
                  <ListRow
                    key={stay.id}
                    title={stay.patient}
                    subtitle={`${stay.department} • ${stay.bed ?? pickLocalized('sans lit', 'no bed')}`}
                    disabled={busy}
                    onPress={() =>
                      isHere(stay) || (stay.bed == null && !isElsewhere(stay))
                        ? send(() => assign(stay), `${stay.patient} • ${place}`)
                        : void askFirst(stay)
                    }
                  />
                ))}
              </>
            );
          }}
        </AsyncContent>
      )}
    </ActionSheet>
  );
}
