import { useQueryClient } from '@tanstack/react-query';
import type { TransportVehicle, VehicleParams } from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { type Change, explainingClashes, useJoinedChanges } from '../../core/form/use_joined_changes';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { transportMissions, transportMissionsProvider } from './transport_missions';
import { explainTransport, vehicleLevels, vehicleStatuses } from './transport_words';

interface VehicleDialogProps {
  organisationId: string;
  /** None for a new one. */
  vehicle?: TransportVehicle;
}

export const editTransportVehicle = (organisationId: string, vehicle?: TransportVehicle): Promise<unknown> =>
  pushView(<VehicleDialog organisationId={organisationId} vehicle={vehicle} />, 'dialog');

/** "Oxygène; ; Brancard " names two things. */
export const readEquipment = (typed: string): string[] =>
  typed
    .split(';')
    .map((piece) => piece.trim())
    .filter(Boolean);

const plate = { kind: 'text', name: 'plate', label: ['Immatriculation', 'Plate'], required: true } as const;

const details = [
  { kind: 'text', name: 'label', label: ['Nom', 'Name'] },
  {
    kind: 'select',
    name: 'level',
    label: ['Niveau', 'Level'],
    options: vehicleLevels.options,
    assumed: 'BASIC',
  },
  {
    kind: 'text',
    name: 'equipment',
    label: ['Équipement réel (séparé par ;)', 'Actual equipment (separated by ;)'],
  },
  {
    kind: 'select',
    name: 'status',
    label: ['État', 'Status'],
    options: vehicleStatuses.options,
    assumed: 'AVAILABLE',
  },
] as const satisfies Questions;

const questionsFor = (vehicle?: TransportVehicle) =>
  [{ ...plate, when: () => !vehicle }, ...details] as const satisfies Questions;

type Details = Omit<VehicleParams, 'plate' | 'equipment'> & { equipment: string };

const detailsOf = ({ label, level, status, equipment }: TransportVehicle): Details => ({
  label: label ?? '',
  level,
  status,
  equipment: (equipment ?? []).join('; '),
});

const words = { level: vehicleLevels, status: vehicleStatuses };

const describe = (name: keyof Details, value: string): Change => ({
  label: details.find((question) => question.name === name)?.label ?? name,
  value: name === 'level' || name === 'status' ? words[name].wording(value) : value,
});

/** Takes a new vehicle into the fleet, or what has changed about one; the plate stays. */
function VehicleDialog({ organisationId, vehicle }: VehicleDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const missions = transportMissionsProvider(organisationId);
  // A mission that has begun or ended meanwhile has changed whether the vehicle can go.
  const join = useJoinedChanges(vehicle ? detailsOf(vehicle) : null, describe);
  const save = (p: VehicleParams) =>
    callAppRpc('save_vehicle', { p_org: organisationId, p_id: vehicle?.id ?? null, p });
  return (
    <FormDialog
      name="vehicle"
      about={vehicle?.id ?? organisationId}
      title={vehicle?.plate ?? pickLocalized('Nouveau véhicule', 'New vehicle')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questionsFor(vehicle)}
      start={vehicle && detailsOf(vehicle)}
      explain={explainingClashes(explainTransport)}
      save={async ({ plate, ...typed }, { createOnce }) => {
        const paramsOf = (plate: string, { equipment, ...others }: Details) => ({
          ...others,
          plate,
          equipment: readEquipment(equipment),
        });
        if (vehicle) {
          const { board } = await holders.fetchQuery(missions);
          const now = board?.vehicles.find(({ id }) => id === vehicle.id);
          await save(paramsOf(vehicle.plate, now ? join(typed, detailsOf(now)) : typed));
        } else {
          await createOnce(
            {
              list: missions,
              rowsOf: ({ board }) => board?.vehicles ?? [],
              isSame: (row, { plate }) => row.plate === plate,
              create: save,
            },
            paramsOf(plate, typed),
          );
        }
        void holders.invalidateQueries(transportMissions);
      }}
    />
  );
}
