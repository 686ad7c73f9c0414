import { canBe, measurementType } from '../../contract/measurements/measurement_types';
import type {
  MeasurementItem,
  MeasurementProcedures,
  MeasurementSubmitResult,
} from '../../contract/measurements/readings';
import type { RefusalCode } from '../../contract/refusal_code';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { hoursAheadFor } from '../geo/local_time';
import { birthdayOf } from '../profile/unidentified_record';
import type { Tables } from '../tables';
import { judgeReadings, latestLike } from './alerts';
import type { Measurement } from './tables';

/** Phones are often some minutes ahead. */
const aheadAllowed = { minutes: 10 };

/** What the phone itself can estimate, and by what kind of measurement. */
const phoneMethods: Readonly<Record<string, readonly string[]>> = {
  CAMERA_PPG: ['HEART_RATE'],
  ASSISTED_COUNT: ['RESPIRATORY_RATE'],
  ACCELEROMETER: ['STEPS', 'SLEEP_DURATION'],
};

/** How the phone came by a reading; none for what was typed in or came from a device. */
const phoneMethodOf = ({ context, estimate }: MeasurementItem): string | undefined =>
  Object.keys(phoneMethods).find((method) => method === context?.method) ??
  (estimate ? 'CAMERA_PPG' : undefined);

const isImported = ({ context }: MeasurementItem): boolean =>
  context?.import_origin !== undefined || context?.method === 'HEALTH_CONNECT';

function faultOf(patientId: string, item: MeasurementItem, { tables, clock }: World): RefusalCode | null {
  const { type, value, value_secondary: secondary, unit, measured_at: measuredAt, device_id } = item;
  const method = phoneMethodOf(item);
  if (method && type === 'BLOOD_PRESSURE') return 'PHONE_CANNOT_MEASURE_BLOOD_PRESSURE';
  if (method && !phoneMethods[method]?.includes(type)) return 'PHONE_ESTIMATE_NOT_ALLOWED_FOR_TYPE';
  if (!measurementType(type)?.units[unit]) return 'UNIT_NOT_ALLOWED_FOR_TYPE';
  if (!canBe(type, value, unit)) return 'VALUE_OUT_OF_PLAUSIBLE_RANGE';
  // In shock the lower pressure can't be heard.
  if (secondary != null && !(secondary < value && canBe(type, secondary, unit, true))) {
    return 'SECONDARY_VALUE_INVALID';
  }
  // Nobody knows the birthday of somebody who was just brought in.
  const birthday = birthdayOf(tables.patients.mustGet(patientId)) ?? '';
  if (
    !(
      measuredAt <= clock.now(aheadAllowed) &&
      clock.dayOf(measuredAt, hoursAheadFor(tables, patientId)) >= birthday
    )
  ) {
    return 'MEASURED_AT_OUT_OF_RANGE';
  }
  if (!device_id) return null;
  const device = tables.patientDevices.get(device_id);
  // What it had measured before it was removed may come later.
  if (device?.patientId !== patientId || (device.revokedAt && device.revokedAt < measuredAt)) {
    return 'DEVICE_NOT_REGISTERED_FOR_PATIENT';
  }
  const { measurement_types: types } = tables.deviceModels.mustGet(device.modelId);
  return types?.includes(type) ? null : 'DEVICE_DOES_NOT_MEASURE_THIS_TYPE';
}

function sourceOf(item: MeasurementItem, caller: Caller, patientId: string, tables: Tables) {
  const device = tables.patientDevices.get(item.device_id);
  if (device) {
    const { validation_class } = tables.deviceModels.mustGet(device.modelId);
    return validation_class === 'CLINICALLY_VALIDATED' ? 'VALIDATED_MEDICAL_DEVICE' : 'CONSUMER_DEVICE';
  }
  if (isImported(item)) return 'IMPORTED';
  const method = phoneMethodOf(item);
  if (method === 'CAMERA_PPG') return 'ESTIMATE';
  if (method === 'ACCELEROMETER') return 'PHONE_SENSOR';
  return caller.caresFor(patientId) || !caller.actsFor(patientId) ? 'PROFESSIONAL_ENTRY' : 'MANUAL_ENTRY';
}

const longestRound = 15 * 60_000;
/** So long it may have waited for a network. */
const longestWait = 30 * 86_400_000;

/** Whoever has taken it herself no longer looks at the answer. */
const isLate = ({ measuredAt, source }: Measurement, { clock }: World): boolean =>
  source !== 'PROFESSIONAL_ENTRY' && measuredAt < clock.now({ minutes: -10 });

export const measurementProcedures: Implementation<Pick<MeasurementProcedures, 'record_measurements'>> = {
  record_measurements({ p_patient: patientId, p_items: items }, caller, tables, world) {
    const { measurements } = tables;
    // What was measured at a bed may come after the discharge. A round is dated when it is sent.
    const duringCare = ({ measured_at }: MeasurementItem) => {
      const at = Date.parse(measured_at);
      if (!(at > world.clock.milliseconds() - longestWait)) return false;
      const [from, until] = [at - longestRound, at].map((time) => new Date(time).toISOString());
      return caller.caredFor(patientId, String(from), String(until), 'MEASUREMENTS');
    };
    if (!items.every(duringCare)) caller.mustActOrCareFor(patientId, 'MEASUREMENTS');
    const recordedBy = caller.mustBeSignedIn();
    const fresh: Measurement[] = [];
    const refusals = new Map<string, RefusalCode>();
    for (const item of items) {
      const { client_id: id } = item;
      if (measurements.get(id)) continue;
      const reason = faultOf(patientId, item, world);
      if (reason) {
        refusals.set(id, reason);
        continue;
      }
      const reading = measurements.insert({
        id,
        patientId,
        type: item.type,
        value: item.value,
        secondaryValue: item.value_secondary ?? null,
        unit: item.unit,
        measuredAt: new Date(item.measured_at).toISOString(),
        source: sourceOf(item, caller, patientId, tables),
        status: 'ACTIVE',
        ...(item.device_id && { deviceId: item.device_id }),
        quality: item.quality,
        context: item.context ?? null,
        recordedBy,
        evaluation: null,
      });
      fresh.push(reading);
    }
    judgeReadings(world, fresh);
    const isToRepeat = (reading: Measurement) =>
      measurements.mustGet(reading.id).evaluation === 'ISOLATED_BREACH_REMEASURE' &&
      latestLike(tables, reading).id === reading.id;
    if (fresh.some((reading) => isToRepeat(reading) && isLate(reading, world))) {
      world.notifySideOf(patientId, {
        category: 'MEASUREMENT_REMEASURE',
        titleKey: 'notifMeasurementRemeasure',
      });
    }
    return items.map(({ client_id }): MeasurementSubmitResult => {
      const reason = refusals.get(client_id);
      if (reason) return { client_id, status: 'REJECTED', reason, evaluation: null };
      const isFresh = fresh.some(({ id }) => id === client_id);
      // Whoever sends it again didn't hear what it means.
      const { evaluation } = measurements.mustGet(client_id);
      return { client_id, status: isFresh ? 'RECORDED' : 'DUPLICATE', reason: null, evaluation };
    });
  },
};
