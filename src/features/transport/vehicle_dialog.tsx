import { useQueryClient } from '@tanstack/react-query';
import type { TransportVehicle, VehicleParams } from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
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

const questionsFor = (vehicle?: TransportVehicle) =>
  [
    { ...plate, when: () => !vehicle },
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

/** Takes a new vehicle into the fleet, or what has changed about one; the plate stays. */
function VehicleDialog({ organisationId, vehicle }: VehicleDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const save = (p: VehicleParams) =>
    callAppRpc('save_vehicle', { p_org: organisationId, p_id: vehicle?.id ?? null, p });
  return (
    <FormDialog
      name="vehicle"
      about={vehicle?.id ?? organisationId}
      title={vehicle?.plate ?? pickLocalized('Nouveau véhicule', 'New vehicle')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questionsFor(vehicle)}
      start={
        vehicle && {
          label: vehicle.label ?? '',
          level: vehicle.level,
          equipment: (vehicle.equipment ?? []).join('; '),
          status: vehicle.status,
        }
      }
      explain={explainTransport}
      save={async ({ plate, label, level, equipment, status }, { createOnce }) => {
        const sent = {
          plate: vehicle?.plate ?? plate,
          label,
          level,
          status,
          equipment: readEquipment(equipment),
        };
        if (vehicle) await save(sent);
        else
          await createOnce(
            {
              list: transportMissionsProvider(organisationId),
              rowsOf: ({ board }) => board?.vehicles ?? [],
              isSame: (row, { plate }) => row.plate === plate,
              create: save,
            },
            sent,
          );
        void holders.invalidateQueries(transportMissions);
      }}
    />
  );
}
