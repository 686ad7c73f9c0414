import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundAddRoad from '~icons/ic/round-add-road';
import IcRoundAirportShuttle from '~icons/ic/round-airport-shuttle';
import type { TransportMissionRow, TransportVehicle } from '../../../contract/transport';
import { lazyPage } from '../../core/navigation/lazy_page';
import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { tellInAddress } from '../../core/navigation/tell_in_address';
import { usePickLocalized } from '../../core/text/language';
import { toneStyle } from '../../core/text/tone';
import { useFormat } from '../../core/text/use_format';
import { labelled } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { SelectField } from '../../core/ui/fields/select_field';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { EmptyNote } from '../../core/ui/pages/empty_note';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { StaffToConfirm } from '../dossier/affiliations/facility_staff_list';
import { KeptMission } from './kept_mission';
import { openTransportRequestSheet } from './open_transport_request';
import styles from './transport_home_screen.module.css';
import {
  followed,
  isRunning,
  transportMissionsProvider,
  transportOrganisationsProvider,
} from './transport_missions';
import {
  transportPriorities,
  transportPriorityLabel,
  transportStatusLabel,
  vehicleStatuses,
} from './transport_words';
import { editTransportVehicle } from './vehicle_dialog';

const missionScreen = lazyPage(
  async () => (await import('./transport_mission_screen')).TransportMissionScreen,
);

/** Stands for the person's own missions among the services. */
const ownMissions = 'OWN';

/** Where transports are asked for and followed, and where an ambulance service sees all of its own. */
export function TransportHomeScreen({ asked }: { asked: string | null }) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const organisations = useQuery(transportOrganisationsProvider);
  const services = (organisations.data ?? []).map(({ id }) => id);
  const [chosen, setChosen] = useState(asked);
  const isChosen = chosen === ownMissions || services.includes(chosen ?? '');
  const view = isChosen && chosen ? chosen : (services[0] ?? ownMissions);
  const choose = (next: string) => {
    setChosen(next);
    tellInAddress(page, `/transport?view=${next}`);
  };
  const organisationId = view === ownMissions ? null : view;
  const isInService = organisations.data?.length !== 0;
  const shown = useQuery({
    ...transportMissionsProvider(organisationId),
    ...followed,
    // Where nobody is sent out and nobody waits for an ambulance, nothing changes by itself.
    refetchInterval: ({ state: { data } }) =>
      (isInService || !data || data.missions.some(isRunning)) && followed.refetchInterval,
  });
  return (
    <SimplePage
      title={pickLocalized('Transport sanitaire', 'Medical transport')}
      onRefresh={() => Promise.all([organisations.refetch(), shown.refetch()])}
      wide
    >
      <SelectField
        label={pickLocalized('Vue', 'View')}
        options={[
          {
            value: ownMissions,
            label: pickLocalized('Mes missions et mes demandes', 'My missions and requests'),
          },
          ...(organisations.data ?? []).map(({ id, name }) => ({
            value: id,
            label: labelled(pickLocalized, 'Service', name),
          })),
        ]}
        value={view}
        onChange={choose}
      />
      <KeptMission list={shown}>
        <AsyncContent of={shown}>
          {({ missions, board }) => (
            <>
              {board && organisationId && (
                <Vehicles vehicles={board.vehicles} organisationId={organisationId} />
              )}
              {missions.length === 0 && (
                <EmptyNote
                  hint={pickLocalized(
                    'Les transports demandés apparaissent ici.',
                    'Transports that were asked for appear here.',
                  )}
                >
                  {pickLocalized('Aucune mission.', 'No mission.')}
                </EmptyNote>
              )}
              <CardColumns inRows>
                {missions.map((mission) => (
                  <MissionRow key={mission.id} mission={mission} organisationId={organisationId} />
                ))}
              </CardColumns>
              {board && organisationId && <StaffToConfirm organisationId={organisationId} />}
              {board?.crewCandidates.length === 0 && <NoCrew />}
            </>
          )}
        </AsyncContent>
      </KeptMission>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Demande de transport', 'Transport request')}
          icon={<IcRoundAddRoad />}
          onPress={() => void openTransportRequestSheet()}
        />
      </BottomBar>
    </SimplePage>
  );
}

function Vehicles({ vehicles, organisationId }: { vehicles: TransportVehicle[]; organisationId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <SectionTitle
        title={pickLocalized('Véhicules', 'Vehicles')}
        action={
          <TextButton
            label={pickLocalized('Ajouter', 'Add')}
            icon={<IcRoundAdd />}
            onPress={() => void editTransportVehicle(organisationId)}
          />
        }
      />
      <div className={styles.vehicles}>
        {vehicles.map((vehicle) => (
          <button
            key={vehicle.id}
            type="button"
            className={styles.vehicle}
            style={toneStyle(vehicleStatuses.tone(vehicle.status))}
            onClick={() => void editTransportVehicle(organisationId, vehicle)}
          >
            <IcRoundAirportShuttle aria-hidden="true" />
            {vehicle.plate} • {vehicleStatuses.label(pickLocalized, vehicle.status).toLowerCase()}
          </button>
        ))}
      </div>
    </section>
  );
}

/** Nobody can be sent by Tuvela yet, and those who could be have to begin. */
function NoCrew() {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <SectionTitle title={pickLocalized('Équipage', 'Crew')} />
      <p>
        {pickLocalized(
          'Personne pour le moment. Vos ambulanciers indiquent votre service dans leur dossier, puis vous les confirmez ici.',
          'Nobody yet. Your paramedics name your service in their file, then you confirm them here.',
        )}
      </p>
    </section>
  );
}

interface MissionRowProps {
  mission: TransportMissionRow;
  organisationId: string | null;
}

function MissionRow({ mission, organisationId }: MissionRowProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { id, status, priority, reason, pickup_address, destination, vehicle, created_at } = mission;
  const lines = [
    `${pickup_address} → ${destination ?? '—'}`,
    vehicle?.plate,
    format.dateTime(created_at),
  ].filter(Boolean);
  return (
    <ListRow
      leading={<IcRoundAirportShuttle />}
      tone={transportPriorities.tone(priority)}
      title={`${transportStatusLabel(pickLocalized, status)} • ${transportPriorityLabel(pickLocalized, priority)}`}
      subtitle={
        <>
          <span className={styles.reason}>{reason}</span>
          {`\n${lines.join('\n')}`}
        </>
      }
      onPress={() => void pushView(missionScreen({ missionId: id, organisationId }))}
    />
  );
}
