import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { AssignTransportParams, TransportVehicle } from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { isSameContent } from '../../core/backend/same_content';
import type { Explain } from '../../core/errors/refusal';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { pushView } from '../../core/navigation/page_stack';
import { type Language, usePickLocalized } from '../../core/text/language';
import { wordingIn } from '../../core/text/wording';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { type Mission, markOutdated, transportMissionProvider } from './mission_detail';
import { followed, type TransportBoard, transportMissionsProvider } from './transport_missions';
import { explainTransport, vehicleLevels } from './transport_words';

interface AssignDialogProps {
  missionId: string;
  /** As the dispatcher sees it. */
  mission: Mission;
  /** The service that sends somebody. */
  organisationId: string;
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

/** A colleague has sent somebody since the dispatcher looked. */
class AssignedMeanwhile extends Error {
  constructor(readonly mission: Mission) {
    super('The mission has been assigned meanwhile');
  }
}

const explainAssignment: Explain = (failure) => {
  if (!(failure instanceof AssignedMeanwhile)) return explainTransport(failure);
  const { vehicle, crew, events } = failure.mission;
  const by = events?.findLast(({ status }) => status === 'ASSIGNED')?.by;
  const sent = [vehicle?.plate, ...(crew ?? []).map(({ name }) => name)].filter(Boolean).join(', ');
  return [
    `${by ?? 'Un collègue'} a affecté entre-temps : ${sent}. Pour envoyer votre choix à la place, appuyez encore sur "Affecter".`,
    `${by ?? 'A colleague'} has assigned meanwhile: ${sent}. To send your choice instead, press "Assign" again.`,
  ];
};

type Assigned = Pick<Mission, 'vehicle' | 'crew'>;

const isSameAssignment = (one: Assigned, other: Assigned): boolean => {
  const [first, second] = [one, other].map(({ vehicle, crew }) => [
    vehicle?.id,
    (crew ?? []).map(({ name }) => name).sort(),
  ]);
  return isSameContent(first, second);
};

/**
 * Sends a vehicle and a crew, unless they are on their way already: the answer to an earlier try may have been lost. Two
 * dispatchers never overwrite each other unseen.
 */
async function assign(
  holders: QueryClient,
  known: Mission,
  wanted: Assigned,
  sent: AssignTransportParams,
): Promise<void> {
  const present = await holders.fetchQuery(transportMissionProvider(sent.p_mission));
  if (isSameAssignment(present, wanted) && present.status === 'ASSIGNED') return;
  if (!isSameAssignment(present, known)) throw new AssignedMeanwhile(present);
  await callAppRpc('assign_transport', sent);
  markOutdated(holders, sent.p_mission);
}

const questionsFor = (
  vehicles: readonly TransportVehicle[],
  crewCandidates: TransportBoard['crewCandidates'],
) => {
  const byId = <Value,>(read: (vehicle: TransportVehicle) => Value) =>
    Object.fromEntries(vehicles.map((vehicle) => [vehicle.id, read(vehicle)]));
  return [
    {
      kind: 'note',
      text: ['Aucun véhicule disponible.', 'No vehicle available.'],
      when: () => vehicles.length === 0,
    },
    {
      kind: 'select',
      name: 'vehicle',
      label: ['Véhicule', 'Vehicle'],
      look: 'rows',
      options: byId(({ plate, label }) => `${plate} ${label ?? ''}`),
      descriptions: byId(({ level, equipment }) => {
        const describe = (language: Language) =>
          `${wordingIn(language, vehicleLevels.wording(level))} • ${(equipment ?? []).join(', ')}`;
        return [describe('fr'), describe('en')] as const;
      }),
      when: () => vehicles.length > 0,
    },
    {
      kind: 'chips',
      name: 'crew',
      label: ['Équipage', 'Crew'],
      look: 'rows',
      options: Object.fromEntries(crewCandidates.map(({ id, name }) => [id, name])),
    },
    {
      kind: 'note',
      text: [
        'Cochez qui part : sans équipage, Tuvela ne prévient personne.',
        'Tick who goes: without a crew, Tuvela tells nobody.',
      ],
      when: ({ crew }) => !Array.isArray(crew) || crew.length === 0,
    },
  ] as const satisfies Questions;
};

/** Offers what the service has at this moment. */
function AssignDialog(props: AssignDialogProps) {
  const pickLocalized = usePickLocalized();
  const { data, ...read } = useQuery({ ...transportMissionsProvider(props.organisationId), ...followed });
  const title = pickLocalized('Affecter la mission', 'Assign the mission');
  const board = data?.board;
  if (board) return <Assignment {...props} title={title} board={board} />;
  return (
    <DialogFrame title={title}>
      <AsyncContent of={{ ...read, data: undefined }}>{() => null}</AsyncContent>
    </DialogFrame>
  );
}

function Assignment(props: AssignDialogProps & { title: string; board: TransportBoard }) {
  const { missionId, mission, title, board } = props;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [known, setKnown] = useState(mission);
  const latest = useQuery({ ...transportMissionProvider(missionId), ...followed }).data ?? mission;
  const vehicles = offeredVehicles(board, latest.vehicle?.id);
  // Whoever changes one of the two keeps the other.
  const present = vehicles.find(({ id }) => id === mission.vehicle?.id);
  return (
    <FormDialog
      name="assignment"
      about={missionId}
      title={title}
      saveLabel={pickLocalized('Affecter', 'Assign')}
      questions={questionsFor(vehicles, board.crewCandidates)}
      start={{ vehicle: (present ?? vehicles[0])?.id ?? null, crew: presentCrew(board, mission) }}
      isReady={({ vehicle }) => vehicle != null}
      explain={explainAssignment}
      save={async ({ vehicle: vehicleId, crew }) => {
        const vehicle = board.vehicles.find(({ id }) => id === vehicleId);
        if (!vehicle) return;
        const wanted = { vehicle, crew: board.crewCandidates.filter(({ id }) => crew.includes(id)) };
        const sent = { p_mission: missionId, p_vehicle: vehicle.id, p_crew: crew, p_note: null };
        try {
          await assign(holders, known, wanted, sent);
        } catch (failure) {
          if (failure instanceof AssignedMeanwhile) setKnown(failure.mission);
          throw failure;
        }
      }}
    />
  );
}
