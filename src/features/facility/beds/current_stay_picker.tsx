import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { StayRow } from '../../../../contract/facility/stays';
import { callAppRpc } from '../../../core/backend/backend';
import { usePage } from '../../../core/navigation/page_context';
import { showMessageSnack } from '../../../core/navigation/snack';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { usePickLocalized } from '../../../core/text/language';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { SearchField } from '../../../core/ui/fields/search_field';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { ActionSheet } from '../console/action_sheet';
import { explainFacilityChange, useFacilityChange } from '../console/facility_reads';
import type { BedPlace } from './bed_action_sheet';
import { bedName, currentStaysProvider, roomName } from './bed_board';

/** Who gets the bed: first those of its service who have none. Whoever lies in another one leaves it. */
export function CurrentStayPicker({ facilityId, bed, room, service }: BedPlace) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const change = useFacilityChange(facilityId);
  const stays = useQuery(currentStaysProvider(facilityId));
  const [text, setText] = useState('');
  const wanted = foldForSearch(text.trim());
  const place = bedName(room, bed);
  const orderOf = (stay: StayRow) =>
    2 * Number(stay.bed !== null) + Number(stay.department_id !== service.department_id);

  /** It was given to her already, and the answer alone was lost; every service may have such a bed. */
  const isHere = (stay: StayRow) => stay.bed === place && stay.department_id === service.department_id;

  const assign = (stay: StayRow) => change(callAppRpc('assign_bed', { p_bed: bed.id, p_admission: stay.id }));
  async function move(stay: StayRow) {
    const isDone = await confirmAction({
      title: pickLocalized('Changer de lit ?', 'Change beds?'),
      about: stay.patient,
      text: pickLocalized(
        `Ce patient est dans le lit « ${stay.bed} ». Ce lit sera libéré, et le patient aura le lit « ${place} » (${service.department}).`,
        `This patient is in bed “${stay.bed}”. That bed will be released, and the patient gets bed “${place}” (${service.department}).`,
      ),
      confirmLabel: pickLocalized('Changer de lit', 'Change beds'),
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
            const found = rows.filter(({ patient }) => foldForSearch(patient).includes(wanted));
            return (
              <>
                <p>{service.department}</p>
                <SearchField
                  label={pickLocalized('Nom du patient', "Patient's name")}
                  value={text}
                  onChange={setText}
                />
                {found.length === 0 && <p>{pickLocalized('Aucun résultat.', 'No results.')}</p>}
                {found
                  .toSorted((one, other) => orderOf(one) - orderOf(other))
                  .map((stay) => (
                    <ListRow
                      key={stay.id}
                      title={stay.patient}
                      subtitle={`${stay.department} • ${stay.bed ?? pickLocalized('sans lit', 'no bed')}`}
                      disabled={busy}
                      onPress={() =>
                        stay.bed === null || isHere(stay)
                          ? send(() => assign(stay), `${stay.patient} • ${place}`)
                          : void move(stay)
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
