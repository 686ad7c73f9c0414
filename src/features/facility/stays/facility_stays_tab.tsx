import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineHotel from '~icons/ic/outline-hotel';
import type { StayRow } from '../../../../contract/facility/stays';
import { usePage } from '../../../core/navigation/page_context';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { type Format, useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { isFound, ListSearch } from '../../../core/ui/lists/list_search';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';
import { useFacilityChange } from '../console/facility_reads';
import { facilityStaysProvider, stayStatuses } from './facility_stays';
import { PlannedAdmissions } from './planned_admissions';
import { openStayActions } from './stay_action_sheet';
import { type StayFilter, stayFilters } from './stay_filter';

interface FacilityStaysTabProps extends FacilityTabProps {
  filter: StayFilter;
  onFilter: (filter: StayFilter) => void;
}

/** Who lies in the facility, who has left it, and who is expected. */
export function FacilityStaysTab({ facilityId, filter, onFilter }: FacilityStaysTabProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const readAgain = useFacilityChange(facilityId);
  const filters = Object.keys(stayFilters.options) as StayFilter[];
  const reloadFacilityStays = () => readAgain(Promise.resolve());
  return (
    <PageBody onRefresh={reloadFacilityStays} wide>
      <ChoiceChips
        label={pickLocalized('Séjours', 'Stays')}
        isLabelHidden
        inOneLine
        options={filters.map((value) => ({ value, label: text(stayFilters.options[value]) }))}
        value={filter}
        onChange={onFilter}
        onAgain={reloadFacilityStays}
      />
      {filter === 'PLANNED' ? (
        <PlannedAdmissions facilityId={facilityId} />
      ) : (
        <Stays key={filter} facilityId={facilityId} filter={filter} onPlanned={() => onFilter('PLANNED')} />
      )}
    </PageBody>
  );
}

interface StaysProps extends FacilityTabProps {
  filter: Exclude<StayFilter, 'PLANNED'>;
  /** Opens who is expected. */
  onPlanned: () => void;
}

function Stays({ facilityId, filter, onPlanned }: StaysProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const page = usePage();
  const stays = useQuery(facilityStaysProvider(facilityId, filter));
  const [text, setText] = useState('');
  return (
    <>
      {filter === 'CURRENT' && (
        <p>
          {pickLocalized(
            "Les admissions se font depuis l'espace du service (soignants). Ici : organisation, lits, mouvements et clôtures.",
            'Admissions are made from the service space (clinicians). Here: organisation, beds, moves and closures.',
          )}
        </p>
      )}
      <AsyncContent
        of={stays}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Rien à afficher.', 'Nothing to show.')}
        {...(filter === 'CURRENT' && {
          emptyHint: pickLocalized(
            "Ici, vous pouvez planifier une admission. Quand la personne est là, touchez « Patient arrivé » : le service l'accepte dans « Mes tâches ».",
            'Here you can plan an admission. Once the person is there, press “Patient arrived”: the department accepts them in “My tasks”.',
          ),
          emptyAction: (
            <TonalButton
              label={pickLocalized('Admissions planifiées', 'Planned admissions')}
              onPress={onPlanned}
            />
          ),
        })}
      >
        {(rows) => {
          const found = rows.filter(({ patient }) => isFound(text, patient));
          return (
            <>
              <ListSearch
                label={pickLocalized('Nom du patient', "Patient's name")}
                count={rows.length}
                found={found.length}
                value={text}
                onChange={setText}
              />
              <CardColumns inRows>
                {found.map((stay) => (
                  <ListRow
                    key={stay.id}
                    leading={<IcOutlineHotel />}
                    tone={stayStatuses.tone(stay.status)}
                    title={stay.patient}
                    subtitle={stayFacts(pickLocalized, format, stay)}
                    onPress={() => openStayActions(page, facilityId, stay)}
                  />
                ))}
              </CardColumns>
            </>
          );
        }}
      </AsyncContent>
    </>
  );
}

function stayFacts(pickLocalized: PickLocalized, format: Format, stay: StayRow): string {
  const { department, status, admitted_at, length_days, bed, discharge_planned_on, ended_at } = stay;
  return [
    `${department} • ${stayStatuses.label(pickLocalized, status)}`,
    `${pickLocalized('entrée', 'admitted')} ${format.dateTime(admitted_at)} • ${length_days}\u00a0${pickLocalized('j', 'd')}`,
    bed && `${pickLocalized('lit', 'bed')} ${bed}`,
    discharge_planned_on && `${pickLocalized('sortie prévue', 'planned discharge')} ${discharge_planned_on}`,
    ended_at && `${pickLocalized('fin', 'ended')} ${format.dateTime(ended_at)}`,
    stay.admin_closed && pickLocalized('clôturé', 'closed'),
  ]
    .filter(Boolean)
    .join('\n');
}
