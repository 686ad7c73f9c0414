import { queryOptions } from '@tanstack/react-query';
import { longestDeviceLabel } from '../../../../contract/measurements/devices';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { mustHold } from '../../../core/backend/json_map';
import type { NearbyDevice } from '../../../core/platform/bluetooth';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { measurementTypeLabel } from '../readings/measurement_types';

/** A model that the medical team has checked. */
export interface DeviceModel {
  id: string;
  manufacturer: string;
  model_name: string;
  measurement_types: string[] | null;
  validation_class: string;
}

export interface PatientDevice {
  id: string;
  label: string | null;
  hardware_id_hash: string;
  device_models: DeviceModel;
}

const newestFirst = { ascending: false, nullsFirst: false };

/** The devices of the person's own record, the latest first. */
export const patientDevicesProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['patient_devices', patientId],
    async queryFn(): Promise<PatientDevice[]> {
      if (patientId == null) return [];
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('patient_devices')
        .select(
          'id, label, hardware_id_hash, device_models(id, manufacturer, model_name, measurement_types, validation_class)',
        )
        .eq('patient_id', patientId)
        .is('revoked_at', null)
        .order('paired_at', newestFirst)
        .throwOnError();
      return mustHold(data, { id: 'string', hardware_id_hash: 'string' });
    },
  });

export async function listDeviceModels(): Promise<DeviceModel[]> {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('device_models')
    .select('id, manufacturer, model_name, measurement_types, validation_class')
    .eq('status', 'APPROVED')
    .eq('integration', 'BLE_GATT_STANDARD')
    .order('manufacturer', newestFirst)
    .throwOnError();
  return mustHold(data, { id: 'string', manufacturer: 'string', model_name: 'string' });
}

/** What a device calls itself, or how the phone tells it from others. */
export const deviceLabelOf = ({ id, name }: NearbyDevice): string => name?.trim() || id;

/** The devices that were chosen since the application was opened: only they can be read without choosing again. */
const chosenDevices = new Map<string, NearbyDevice>();

export const rememberDevice = (id: string, device: NearbyDevice): unknown => chosenDevices.set(id, device);
export const rememberedDevice = (id: string): NearbyDevice | undefined => chosenDevices.get(id);

export async function registerPatientDevice(
  patientId: string,
  modelId: string,
  device: NearbyDevice,
): Promise<void> {
  const id = await callAppRpc('register_patient_device', {
    p_patient: patientId,
    p_model: modelId,
    p_hardware_id: device.id,
    p_label: deviceLabelOf(device).slice(0, longestDeviceLabel),
  });
  rememberDevice(id, device);
}

async function hashOf(hardwareId: string): Promise<string> {
  const bytes = new TextEncoder().encode(hardwareId.trim().toLowerCase());
  const hash = await crypto.subtle.digest('SHA-256', bytes);
  return Array.from(new Uint8Array(hash), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

/** A browser that was closed meanwhile gives a device another identifier; its name is then what it is known by. */
export const isSameDevice = async (device: NearbyDevice, known: PatientDevice): Promise<boolean> =>
  (await hashOf(device.id)) === known.hardware_id_hash ||
  deviceLabelOf(device).slice(0, longestDeviceLabel) === known.label;

export const modelName = ({ manufacturer, model_name }: DeviceModel): string =>
  `${manufacturer} ${model_name}`;

export const validationClasses = vocabulary(
  { CLINICALLY_VALIDATED: ['Appareil médical validé', 'Validated medical device'] },
  ['Appareil grand public', 'Consumer device'],
);

export const typeLabels = (pickLocalized: PickLocalized, types: readonly string[]): string =>
  types.map((type) => measurementTypeLabel(pickLocalized, type)).join(', ');
