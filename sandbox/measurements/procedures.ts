import { canBe, measurementType } from '../../contract/measurements/measurement_types';
import type {
  MeasurementItem,
  MeasurementProcedures,
  MeasurementVerdict,
} from '../../contract/measurements/readings';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import { resolveAlerts } from './monitoring';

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
