import type { MeasurementItem, MeasurementProcedures, MeasurementVerdict } from '../../contract/measurements';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import { resolveAlerts } from './monitoring';

/** The units in which a type is taken, and what can be a value at all. */
const types: Record<string, [units: string[], lowest: number, highest: number]> = {
  BLOOD_PRESSURE: [['mmHg'], 40, 300],
  HEART_RATE: [['bpm'], 20, 300],
  BODY_TEMPERATURE: [['°C'], 25, 45],
  SPO2: [['%'], 40, 100],
  BLOOD_GLUCOSE: [['mmol/L', 'mg/dL'], 0.5, 900],
  BODY_WEIGHT: [['kg'], 0.3, 400],
  RESPIRATORY_RATE: [['/min'], 3, 100],
  INTRAOCULAR_PRESSURE: [['mmHg'], 2, 80],
  HEIGHT: [['cm'], 25, 260],
  WAIST_CIRCUMFERENCE: [['cm'], 20, 250],
  HEAD_CIRCUMFERENCE: [['cm'], 20, 70],
  MID_UPPER_ARM_CIRCUMFERENCE: [['cm'], 5, 60],
  PEAK_EXPIRATORY_FLOW: [['L/min'], 30, 900],
  PAIN_SCORE: [['/10'], 0, 10],
  GLASGOW_SCORE: [['/15'], 3, 15],
  URINE_OUTPUT: [['mL/24h'], 0, 15_000],
  STEPS: [['pas/j'], 0, 150_000],
  SLEEP_DURATION: [['min'], 0, 1440],
};

/** Phones are often some minutes ahead. */
const aheadAllowed = { minutes: 10 };

function faultOf(item: MeasurementItem, { clock }: World): string | null {
  const { type, value, value_secondary: secondary, unit, measured_at: measuredAt } = item;
  const [units, lowest, highest] = types[type] ?? [[], 0, 0];
  if (!units.includes(unit)) return 'UNIT_NOT_ALLOWED_FOR_TYPE';
  if (!(value >= lowest && value <= highest)) return 'VALUE_OUT_OF_PLAUSIBLE_RANGE';
  if (type === 'BLOOD_PRESSURE' && !(secondary && secondary >= 20 && secondary < value)) {
    return 'SECONDARY_VALUE_INVALID';
  }
  if (measuredAt > clock.now(aheadAllowed)) return 'MEASURED_AT_OUT_OF_RANGE';
  return null;
}

type Entry = Pick<MeasurementProcedures, 'record_measurements' | 'revoke_patient_device'>;

export const measurementProcedures: Implementation<Entry> = {
  revoke_patient_device({ p_device }, caller, { patientDevices }, world) {
    const { id, patientId, revokedAt } = patientDevices.mustGet(p_device);
    caller.mustActFor(patientId);
    if (revokedAt) return null;
    patientDevices.update(id, { revokedAt: world.clock.now() });
    logAccess(world, caller, { patientId, action: 'PRIVACY_DEVICE_REVOKED', itemId: id });
    return null;
  },

  record_measurements({ p_patient: patientId, p_items: items }, caller, { measurements }, world) {
    caller.mustActOrCareFor(patientId, 'MEASUREMENTS');
    const recordedBy = caller.mustBeSignedIn();
    return items.map((item): MeasurementVerdict => {
      const { client_id } = item;
      if (measurements.get(client_id)) {
        return { client_id, status: 'DUPLICATE', reason: null, evaluation: null };
      }
      const reason = faultOf(item, world);
      if (reason) return { client_id, status: 'REJECTED', reason, evaluation: null };
      measurements.insert({
        id: client_id,
        patientId,
        type: item.type,
        value: item.value,
        secondaryValue: item.value_secondary ?? null,
        unit: item.unit,
        measuredAt: new Date(item.measured_at).toISOString(),
        source: item.estimate
          ? 'ESTIMATE'
          : item.device_id
            ? 'CONSUMER_DEVICE'
            : caller.caresFor(patientId)
              ? 'PROFESSIONAL_ENTRY'
              : 'MANUAL_ENTRY',
        status: 'ACTIVE',
        quality: item.quality,
        context: item.context ?? null,
        recordedBy,
      });
      resolveAlerts(world, patientId, item.type, item.value);
      return { client_id, status: 'RECORDED', reason: null, evaluation: null };
    });
  },
};
