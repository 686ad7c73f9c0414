import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { TransportVehicle, VehicleParams } from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';
import { createOnce } from '../../core/backend/create_once';
import { FormMapProvider } from '../../core/form/form_field';
import type { FormItem } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import { createFormMap } from '../../core/form/form_map';
import { checkForm } from '../../core/form/form_problems';
import { textOf } from '../../core/form/text_answer';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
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

const questions: readonly FormItem[] = [
  {
    kind: 'text',
    name: 'plate',
    label: ['Immatriculation', 'Plate'],
    required: true,
    when: ({ isNew }) => isNew === true,
  },
  { kind: 'text', name: 'label', label: ['Nom', 'Name'] },
  { kind: 'select', name: 'level', label: ['Niveau', 'Level'], options: vehicleLevels.options },
  {
    kind: 'text',
    name: 'equipment',
    label: ['Équipement réel (séparé par ;)', 'Actual equipment (separated by ;)'],
  },
  { kind: 'select', name: 'status', label: ['État', 'Status'], options: vehicleStatuses.options },
];

/** Takes a new vehicle into the fleet, or what has changed about one; the plate stays. */
function VehicleDialog({ organisationId, vehicle }: VehicleDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [form] = useState(() =>
    createFormMap({
      isNew: !vehicle,
      plate: vehicle?.plate ?? '',
      label: vehicle?.label ?? '',
      level: vehicle?.level ?? 'BASIC',
      equipment: (vehicle?.equipment ?? []).join('; '),
      status: vehicle?.status ?? 'AVAILABLE',
    }),
  );
  const save = (p: VehicleParams) =>
    callAppRpc('save_vehicle', { p_org: organisationId, p_id: vehicle?.id ?? null, p });
  const [add] = useState(() =>
    createOnce({
      holders,
      list: transportMissionsProvider(organisationId),
      rowsOf: ({ board }) => board?.vehicles ?? [],
      isSame: ({ plate }, sent: VehicleParams) => plate === sent.plate,
      create: save,
    }),
  );
  return (
    <SavingDialog
      title={vehicle?.plate ?? pickLocalized('Nouveau véhicule', 'New vehicle')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      explain={explainTransport}
      check={() => checkForm(form, questions)}
      save={async () => {
        const { plate, label, level, equipment, status } = form.values();
        await (vehicle ? save : add)({
          plate: textOf(plate).trim(),
          label: textOf(label).trim(),
          level: level as VehicleParams['level'],
          status: status as VehicleParams['status'],
          equipment: readEquipment(textOf(equipment)),
        });
        void holders.invalidateQueries(transportMissions);
      }}
    >
      <FormMapProvider form={form}>
        <FormItems items={questions} />
      </FormMapProvider>
    </SavingDialog>
  );
}
