import { canBe, measurementType } from '../../contract/measurements/measurement_types';
import type {
  MeasurementItem,
  MeasurementProcedures,
  MeasurementVerdict,
} from '../../contract/measurements/readings';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import { judgeReading, tellOfAlert } from './alerts';
import type { Measurement } from './tables';

/** Phones are often some minutes ahead. */
const aheadAllowed = { minutes: 10 };

function faultOf(item: MeasurementItem, { clock }: World): string | null {
  const { type, value, value_secondary: secondary, unit, measured_at: measuredAt } = item;
  if (!measurementType(type)?.units[unit]) return 'UNIT_NOT_ALLOWED_FOR_TYPE';
  if (!canBe(type, value, unit)) return 'VALUE_OUT_OF_PLAUSIBLE_RANGE';
  // In shock the lower pressure can't be heard.
  if (secondary != null && !(secondary < value && canBe(type, secondary, unit, true))) {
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
    const fresh: Measurement[] = [];
    const refusals = new Map<string, string>();
    for (const item of items) {
      const { client_id: id } = item;
      if (measurements.get(id)) continue;
      const reason = faultOf(item, world);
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
        evaluation: null,
      });
      fresh.push(reading);
    }
    for (const reading of fresh) {
      const { evaluation, raised } = judgeReading(world, reading);
      measurements.update(reading.id, { evaluation });
      if (raised) tellOfAlert(world, raised);
    }
    return items.map(({ client_id }): MeasurementVerdict => {
      const reason = refusals.get(client_id);
      if (reason) return { client_id, status: 'REJECTED', reason, evaluation: null };
      const isFresh = fresh.some(({ id }) => id === client_id);
      // Whoever sends it again didn't hear what it means.
      const { evaluation } = measurements.mustGet(client_id);
      return { client_id, status: isFresh ? 'RECORDED' : 'DUPLICATE', reason: null, evaluation };
    });
  },
};
