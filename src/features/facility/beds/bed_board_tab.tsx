import { useQuery } from '@tanstack/react-query';
import IcOutlineHotel from '~icons/ic/outline-hotel';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundCircle from '~icons/ic/round-circle';
import type { BedBoardService, BedRow, BedState } from '../../../../contract/facility/beds';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { labelled, useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { TonedText } from '../../../core/ui/facts/toned_text';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import hidden from '../../../core/ui/visually_hidden.module.css';
import type { FacilityTabProps } from '../console/console_tab';
import { editFacilityService } from '../services/facility_service_dialog';
import { useClosedService } from '../services/use_closed_service';
import { addBeds, addFacilityRoom } from './add_room_dialog';
import { openBedActions } from './bed_action_sheet';
import { bedBoardProvider, bedStates, roomName } from './bed_board';
import styles from './bed_board_tab.module.css';

/** The beds of the facility, with what each is now. */
export function BedBoardTab({ facilityId }: FacilityTabProps) {
  const pickLocalized = usePickLocalized();
  const board = useQuery(bedBoardProvider(facilityId));
  return (
    <PageBody onRefresh={board.refetch} wide>
      <Legend />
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
        {(services) => (
          <CardColumns>
            {services.map((service) => (
              <ServiceBeds key={service.department_id} facilityId={facilityId} service={service} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </PageBody>
  );
}

/** What the colours of the beds mean. */
function Legend() {
  const text = useWording();
  return (
    <ul className={styles.legend}>
      {(Object.keys(bedStates.options) as BedState[]).map((state) => (
        <li key={state} style={toneStyle(bedStates.tone(state))}>
          <IcRoundCircle aria-hidden="true" />
          {text(bedStates.options[state])}
        </li>
      ))}
    </ul>
  );
}

function ServiceBeds({ facilityId, service }: FacilityTabProps & { service: BedBoardService }) {
  const { department, declared_beds, rooms } = service;
  const pickLocalized = usePickLocalized();
  const closed = useClosedService(facilityId)(department);
  return (
    <Card>
      <WhatAbout value={department}>
        <SectionTitle
          title={department}
          action={
            <TextButton
              label={pickLocalized('Chambre', 'Room')}
              icon={<IcRoundAdd />}
              onPress={() => addFacilityRoom(facilityId, service)}
            />
          }
        />
      </WhatAbout>
      {closed && <TonedText tone="orange">{closed}</TonedText>}
      {declared_beds != null && (
        <p className={styles.capacity}>
          {labelled(pickLocalized, ['Capacité déclarée', 'Declared capacity'], declared_beds)}
        </p>
      )}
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
              <WhatAbout value={`${department}, ${name}`}>
                <TextButton
                  label={pickLocalized('Lit', 'Bed')}
                  icon={<IcRoundAdd />}
                  onPress={() => addBeds(facilityId, service, room)}
                />
              </WhatAbout>
            </div>
          </section>
        );
      })}
    </Card>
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
      <IcOutlineHotel aria-hidden="true" />
      <strong>{label}</strong>
      {/* Every room has a bed A. */}
      <span className={hidden.hidden}>{`, ${bedStates.label(pickLocalized, state)}, ${room}`}</span>
    </button>
  );
}
