import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { AssignTransportParams, TransportVehicle } from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { createOnce } from '../../core/backend/create_once';
import { pushView } from '../../core/navigation/page_stack';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { CheckRow } from '../../core/ui/fields/check_row';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { type Mission, markOutdated, transportMissionProvider } from './mission_detail';
import type { TransportBoard } from './transport_missions';
import { explainTransport, vehicleLevels } from './transport_words';

interface AssignDialogProps {
  missionId: string;
  mission: Mission;
  board: TransportBoard;
}

export const assignTransportMission = (props: AssignDialogProps): Promise<unknown> =>
  pushView(<AssignDialog {...props} />, 'dialog');

/** Those that could leave now, and the one that the mission has already. */
export const offeredVehicles = ({ vehicles }: Pick<TransportBoard, 'vehicles'>, current?: string) =>
  vehicles.filter(({ id, status }) => status === 'AVAILABLE' || id === current);

/** Of the present crew only the names are known. */
export const presentCrew = (
  { crewCandidates }: Pick<TransportBoard, 'crewCandidates'>,
  { crew }: Pick<Mission, 'crew'>,
): string[] =>
  crewCandidates.filter(({ name }) => crew?.some((member) => member.name === name)).map(({ id }) => id);

const describeVehicle = (pickLocalized: PickLocalized, { level, equipment }: TransportVehicle): string =>
  `${vehicleLevels.label(pickLocalized, level)} • ${(equipment ?? []).join(', ')}`;

/** Sends a vehicle and a crew. */
function AssignDialog({ missionId, mission, board }: AssignDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const vehicles = offeredVehicles(board, mission.vehicle?.id);
  // Whoever changes one of the two keeps the other.
  const present = vehicles.find(({ id }) => id === mission.vehicle?.id);
  const [vehicleId, setVehicleId] = useState((present ?? vehicles[0])?.id ?? null);
  const [crew, setCrew] = useState<readonly string[]>(() => presentCrew(board, mission));
  const [assign] = useState(() =>
    createOnce({
      holders,
      list: transportMissionProvider(missionId),
      rowsOf: ({ events, vehicle }) =>
        (events ?? []).filter(({ status }) => status === 'ASSIGNED').map(() => vehicle?.id ?? null),
      isSame: (assigned, sent: AssignTransportParams) => assigned === sent.p_vehicle,
      async create(sent) {
        await callAppRpc('assign_transport', sent);
        markOutdated(holders, missionId);
      },
    }),
  );
  return (
    <SavingDialog
      title={pickLocalized('Affecter la mission', 'Assign the mission')}
      saveLabel={pickLocalized('Affecter', 'Assign')}
      disabled={vehicleId === null}
      explain={explainTransport}
      save={async () => {
        if (vehicleId === null) return;
        await assign({ p_mission: missionId, p_vehicle: vehicleId, p_crew: [...crew], p_note: null });
      }}
    >
      {vehicles.length === 0 ? (
        <p>{pickLocalized('Aucun véhicule disponible.', 'No vehicle available.')}</p>
      ) : (
        <RadioRows
          label={pickLocalized('Véhicule', 'Vehicle')}
          options={vehicles.map((vehicle) => ({
            value: vehicle.id,
            label: `${vehicle.plate} ${vehicle.label ?? ''}`,
            description: describeVehicle(pickLocalized, vehicle),
          }))}
          value={vehicleId}
          onChange={setVehicleId}
        />
      )}
      <SectionTitle title={pickLocalized('Équipage', 'Crew')} />
      {crew.length === 0 && (
        <p>
          {pickLocalized(
            'Cochez qui part : sans équipage, Tuvela ne prévient personne.',
            'Tick who goes: without a crew, Tuvela tells nobody.',
          )}
        </p>
      )}
      {board.crewCandidates.map(({ id, name }) => (
        <CheckRow
          key={id}
          label={name}
          checked={crew.includes(id)}
          onChange={(isChosen) =>
            setCrew((chosen) => (isChosen ? [...chosen, id] : chosen.filter((other) => other !== id)))
          }
        />
      ))}
    </SavingDialog>
  );
}
