import { useQuery } from '@tanstack/react-query';
import IcRoundAdd from '~icons/ic/round-add';
import type { BedBoardServiceRow, BedRow } from '../../../../contract/facility/beds';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';
import { addFacilityRoom } from './add_room_dialog';
import { openBedActions } from './bed_action_sheet';
import { bedBoardProvider, bedStates } from './bed_board';
import styles from './bed_board_tab.module.css';

/** Every bed of the facility, with what it is now. */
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

function Legend() {
  const text = useWording();
  return (
    <ul className={styles.legend}>
      {Object.entries(bedStates.options).map(([state, label]) => (
        <li key={state} style={toneStyle(bedStates.tone(state))}>
          {bedStates.icon(state)}
          {text(label)}
        </li>
      ))}
    </ul>
  );
}

function ServiceBeds({ facilityId, service }: FacilityTabProps & { service: BedBoardServiceRow }) {
  const { department, declared_beds, rooms } = service;
  const pickLocalized = usePickLocalized();
  return (
    <Card>
      <div className={styles.header}>
        <h2 className={styles.name}>{department}</h2>
        <TextButton
          label={pickLocalized('Chambre', 'Room')}
          icon={<IcRoundAdd />}
          onPress={() => addFacilityRoom(facilityId, service)}
        />
      </div>
      {declared_beds !== null && (
        <p className={styles.capacity}>
          {`${pickLocalized('Capacité déclarée', 'Declared capacity')} : ${declared_beds}`}
        </p>
      )}
      {rooms?.map(({ building, name, beds }) => {
        const room = [building, name].filter(Boolean).join(' / ');
        return (
          <section key={room} aria-label={room}>
            <h3 className={styles.room}>{room}</h3>
            <div className={styles.beds}>
              {beds?.map((bed) => (
                <BedChip key={bed.id} bed={bed} onPress={() => openBedActions(facilityId, bed, room)} />
              ))}
            </div>
          </section>
        );
      })}
    </Card>
  );
}

function BedChip({ bed: { label, state }, onPress }: { bed: BedRow; onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  return (
    <button type="button" className={styles.bed} style={toneStyle(bedStates.tone(state))} onClick={onPress}>
      {bedStates.icon(state)}
      <span>
        <strong>{label}</strong>
        <span className={styles.state}>{bedStates.label(pickLocalized, state)}</span>
      </span>
    </button>
  );
}
