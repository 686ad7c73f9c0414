/*
 * Pairs measuring devices with patients, revokes them, and shows both the catalogue and the paired
 * devices. A device is recognised by the hash of its hardware id, and the id itself isn't stored.
 * Revoking sets a date and keeps the row, so pairing the same hardware afterwards makes a new row.
 * The seeds fill the same two tables and tie a device to its model through equal seed texts.
 */
import { createHash } from 'node:crypto';
import {
  type DeviceModelRow,
  longestDeviceLabel,
  type MeasuringDeviceProcedures,
  type MeasuringDeviceTables,
} from '../../contract/measurements/devices';
import type { Implementation, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';

/**
 * Spaces at the ends and capitals don't count: " AB12 " and "ab12" give one hash. With another
 * normalisation, devices stored earlier would no longer be recognised.
 */
const hashOf = (hardwareId: string): string =>
  createHash('sha256').update(hardwareId.trim().toLowerCase()).digest('hex');

export const deviceProcedures: Implementation<MeasuringDeviceProcedures> = {
  // Answers the id of the device, whether it is new or was known already.
  register_patient_device({ p_patient, p_model, p_hardware_id, p_label }, caller, tables, world) {
    caller.mustActFor(p_patient);
    const hardwareIdHash = hashOf(p_hardware_id);
    // A model that isn't in the catalogue gives undefined here and is refused like one that isn't
    // approved.
    if (tables.deviceModels.get(p_model)?.status !== 'APPROVED') throw new Refusal('NOT_ALLOWED');
    // Chosen once more, it is still the same device.
    const known = tables.patientDevices.find(
      (device) =>
        device.patientId === p_patient &&
        device.hardwareIdHash === hardwareIdHash &&
        device.revokedAt === null,
    );
    // The label is trimmed before it is cut, and one that holds nothing but spaces becomes null.
    const device = { label: p_label.trim().slice(0, longestDeviceLabel) || null, modelId: p_model };
    // Only label and model are replaced; the id and the time of pairing stay, and no second
    // pairing is logged.
    if (known) return tables.patientDevices.update(known.id, device).id;
    const pairedAt = world.clock.now();
    const { id } = tables.patientDevices.insert({
      ...device,
      patientId: p_patient,
      hardwareIdHash,
      pairedAt,
      revokedAt: null,
    });
    logAccess(world, caller, { patientId: p_patient, action: 'PRIVACY_DEVICE_PAIRED', itemId: id });
    return id;
  },

  // The row has to be read before the permission is checked, since only it tells whose device this
  // is.
  revoke_patient_device({ p_device }, caller, { patientDevices }, world) {
    const { id, patientId, revokedAt } = patientDevices.mustGet(p_device);
    caller.mustActFor(patientId);
    // Revoking twice changes nothing: the first date stays and the log gets no second entry.
    if (revokedAt) return null;
    patientDevices.update(id, { revokedAt: world.clock.now() });
    logAccess(world, caller, { patientId, action: 'PRIVACY_DEVICE_REVOKED', itemId: id });
    return null;
  },
};

export const deviceViews: Views<MeasuringDeviceTables> = {
  // Whoever is signed in gets the whole catalogue, whatever the status of a model.
  device_models: (caller, { deviceModels }) => (caller.userId === null ? [] : deviceModels.all()),
  patient_devices: (caller, tables) =>
    tables.patientDevices
      .where(({ patientId }) => caller.actsFor(patientId))
      .map(({ id, patientId, label, modelId, hardwareIdHash, pairedAt, revokedAt }) => ({
        id,
        patient_id: patientId,
        label,
        hardware_id_hash: hardwareIdHash,
        paired_at: pairedAt,
        revoked_at: revokedAt,
        // A function, so that the model is looked up when somebody asks for it and not for each
        // row.
        device_models: () => tables.deviceModels.mustGet(modelId),
      })),
};

type Model = Pick<DeviceModelRow, 'manufacturer' | 'model_name' | 'measurement_types' | 'validation_class'>;

const models: Model[] = [
  {
    manufacturer: 'Mwinda Santé',
    model_name: 'Bras M3',
    measurement_types: ['BLOOD_PRESSURE'],
    validation_class: 'CLINICALLY_VALIDATED',
  },
  {
    manufacturer: 'Lobiko',
    model_name: 'Tension Duo',
    measurement_types: ['BLOOD_PRESSURE', 'HEART_RATE'],
    validation_class: 'CLINICALLY_VALIDATED',
  },
  {
    manufacturer: 'Lobiko',
    model_name: 'Thermo',
    measurement_types: ['BODY_TEMPERATURE'],
    validation_class: 'CLINICALLY_VALIDATED',
  },
  {
    manufacturer: 'Kilo na Ngai',
    model_name: 'Balance 200',
    measurement_types: ['BODY_WEIGHT'],
    validation_class: 'CONSUMER',
  },
  {
    manufacturer: 'Mopepe',
    model_name: 'Oxy 1',
    measurement_types: ['SPO2', 'HEART_RATE'],
    validation_class: 'CLINICALLY_VALIDATED',
  },
  {
    manufacturer: 'Mwinda Santé',
    model_name: 'Gluco G2',
    measurement_types: ['BLOOD_GLUCOSE'],
    validation_class: 'CLINICALLY_VALIDATED',
  },
  {
    manufacturer: 'Mbangu',
    model_name: 'Ceinture cardio',
    measurement_types: ['HEART_RATE'],
    validation_class: 'CONSUMER',
  },
];

/** The catalogue, and the blood pressure monitor in the living room of the patient. */
export function seedDevices({ tables, clock }: World): void {
  // The id comes from the model name alone, without the manufacturer, so two entries mustn't share
  // a name.
  for (const model of models) {
    tables.deviceModels.insert({
      ...model,
      id: seedId(`device model ${model.model_name}`),
      status: 'APPROVED',
      integration: 'BLE_GATT_STANDARD',
    });
  }
  tables.patientDevices.insert({
    id: seedId('device blood pressure'),
    patientId: seedId('patient PATIENT'),
    label: 'Tensiomètre du salon',
    modelId: seedId('device model Bras M3'),
    hardwareIdHash: hashOf('living room'),
    pairedAt: clock.now({ days: -60 }),
    revokedAt: null,
  });
}
