import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import type { BedBoardService, BedRow, BedState } from '../../../../contract/facility/beds';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { labelled, useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { PageBody } from '../../../core/ui/pages/page_body';
import hidden from '../../../core/ui/visually_hidden.module.css';
import type { FacilityTabProps } from '../console/console_tab';
import { editFacilityService } from '../services/facility_service_dialog';
import { useClosedService } from '../services/use_closed_service';
import { addBeds, addFacilityRoom } from './add_room_dialog';
import { openBedActions } from './bed_action_sheet';
import { type BedFilter, bedBoardProvider, bedStates, bedsOf, roomName, stateOf } from './bed_board';
import styles from './bed_board_tab.module.css';

interface BedBoardTabProps extends FacilityTabProps {
  filter: BedFilter;
  onFilter: (filter: BedFilter) => void;
}

/** The beds of the facility, with what each is now. */
export function BedBoardTab({ facilityId, filter, onFilter }: BedBoardTabProps) {
  const pickLocalized = usePickLocalized();
  const board = useQuery(bedBoardProvider(facilityId));
  return (
    <PageBody onRefresh={board.refetch} wide>
      <AsyncContent
        of={board}
        isEmpty={(services) => services.length === 0}
        empty={pickLocalized("Déclarez d'abord un service.", 'Declare a service first.')}
        emptyAction={
          <TonalButton
            label={pickLocalized('Déclarer un service', 'Declare a service')}
            onPress={() => editFacilityService(facilityId, null)}
          />
        }
      >
        {(services) => {
          const beds = bedsOf(services);
          // Rooms come first: they are added where all services stand.
          const shown = beds.length === 0 ? 'ALL' : filter;
          return (
            <>
              {beds.length > 0 && <StateFilter beds={beds} filter={filter} onFilter={onFilter} />}
              <Board key={shown} facilityId={facilityId} services={services} filter={shown} />
            </>
          );
        }}
      </AsyncContent>
    </PageBody>
  );
}

interface StateFilterProps extends Pick<BedBoardTabProps, 'filter' | 'onFilter'> {
  beds: readonly BedRow[];
}

/** How many beds are in each state; one press shows which. */
function StateFilter({ beds, filter, onFilter }: StateFilterProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const states = Object.keys(bedStates.options) as BedState[];
  return (
    <ChoiceChips
      label={pickLocalized('Lits', 'Beds')}
      isLabelHidden
      inOneLine
      options={[
        { value: 'ALL', label: `${pickLocalized('Tous', 'All')} ${beds.length}` },
        ...states.map((state) => ({
          value: state,
          label: `${text(bedStates.options[state])} ${beds.filter((bed) => stateOf(bed) === state).length}`,
        })),
      ]}
      value={filter}
      onChange={onFilter}
    />
  );
}

interface BoardProps extends FacilityTabProps {
  services: readonly BedBoardService[];
  filter: BedFilter;
}

function Board({ facilityId, services, filter }: BoardProps) {
  const pickLocalized = usePickLocalized();
  // A bed that was in sight stays there with its new state: nothing moves below a finger.
  const [seen, setSeen] = useState<ReadonlySet<string>>(new Set());
  const matching = bedsOf(services).filter((bed) => filter === 'ALL' || stateOf(bed) === filter);
  if (matching.some(({ id }) => !seen.has(id))) {
    setSeen(new Set([...seen, ...matching.map(({ id }) => id)]));
  }
  const inSight = services
    .map((service) => ({
      ...service,
      rooms: (service.rooms ?? [])
        .map((room) => ({ ...room, beds: (room.beds ?? []).filter(({ id }) => seen.has(id)) }))
        .filter(({ beds }) => filter === 'ALL' || beds.length > 0),
    }))
    .filter(({ rooms }) => filter === 'ALL' || rooms.length > 0);
  const withoutBeds = filter === 'ALL' ? [] : services.filter((service) => bedsOf([service]).length === 0);
  const cards = (shown: readonly BedBoardService[]) => (
    <CardColumns>
      {shown.map((service) => (
        <ServiceBeds key={service.department_id} facilityId={facilityId} service={service} />
      ))}
    </CardColumns>
  );
  return (
    <>
      {inSight.length > 0 ? (
        cards(inSight)
      ) : (
        <EmptyNote>
          {filter === 'AVAILABLE'
            ? pickLocalized('Aucun lit disponible.', 'No bed available.')
            : pickLocalized('Aucun lit dans cet état.', 'No bed in this state.')}
        </EmptyNote>
      )}
      {withoutBeds.length > 0 && (
        <>
          <SectionTitle
            title={pickLocalized('Services sans lit enregistré', 'Services without a registered bed')}
          />
          {cards(withoutBeds)}
        </>
      )}
    </>
  );
}

function ServiceBeds({ facilityId, service }: FacilityTabProps & { service: BedBoardService }) {
  const { department, declared_beds, rooms } = service;
  const pickLocalized = usePickLocalized();
  const closed = useClosedService(facilityId)(department);
  return (
    <ItemCard title={department} subtitle={closed} tone={closed ? 'orange' : undefined}>
      {rooms?.map((room) => {
        const name = roomName(room);
        return (
          <section key={name} aria-label={name}>
            <h3 className={styles.room}>{name}</h3>
            <div className={styles.beds}>
              {room.beds?.map((bed) => (
                <BedChip
                  key={bed.id}
                  bed={bed}
                  room={name}
                  onPress={() => openBedActions({ facilityId, bed, room, service })}
                />
              ))}
              <TextButton
                label={pickLocalized('Lit', 'Bed')}
                icon={<IcRoundAdd />}
                onPress={() => addBeds(facilityId, service, room)}
              />
            </div>
          </section>
        );
      })}
      <div className={styles.footer}>
        {declared_beds !== null && (
          <p className={styles.capacity}>
            {labelled(pickLocalized, ['Capacité déclarée', 'Declared capacity'], declared_beds)}
          </p>
        )}
        <TextButton
          label={pickLocalized('Chambre', 'Room')}
          icon={<IcRoundAdd />}
          onPress={() => addFacilityRoom(facilityId, service)}
        />
      </div>
    </ItemCard>
  );
}

interface BedChipProps {
  bed: BedRow;
  room: string;
  onPress: () => void;
}

function BedChip({ bed: { label, state }, room, onPress }: BedChipProps) {
  const pickLocalized = usePickLocalized();
  return (
    <button type="button" className={styles.bed} style={toneStyle(bedStates.tone(state))} onClick={onPress}>
      {bedStates.icon(state)}
      <span>
        <strong>{label} </strong>
        <span className={styles.state}>{bedStates.label(pickLocalized, state)}</span>
      </span>
      {/* Every room has a bed A. */}
      <span className={hidden.hidden}>, {room}</span>
    </button>
  );
}
