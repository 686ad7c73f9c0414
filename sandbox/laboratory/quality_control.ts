import type { LaboratoryProcedures, NewQualityControl } from '../../contract/laboratory';
import type { Implementation } from '../engine/implementation';
import { mustWorkInLaboratory } from './orders';

type QualityControlProcedures = Pick<LaboratoryProcedures, 'lab_qc_list' | 'add_qc_record'>;

export const qualityControlProcedures: Implementation<QualityControlProcedures> = {
  lab_qc_list({ p_org, p_days }, caller, tables, { clock }) {
    mustWorkInLaboratory(caller, tables, p_org);
    const since = clock.now({ days: -p_days });
    return tables.qualityControls
      .where(({ organisationId, performedAt }) => organisationId === p_org && performedAt >= since)
      .sort((one, other) => other.performedAt.localeCompare(one.performedAt))
      .map((control) => ({
        result: control.result,
        test_name: control.test_name,
        equipment: control.equipment,
        performed_at: control.performedAt,
        control_level: control.control_level || null,
        expected_value: control.expected_value || null,
        measured_value: control.measured_value || null,
        unit: control.unit || null,
        anomaly: control.anomaly || null,
        corrective_action: control.corrective_action || null,
        author: tables.profiles.get(control.userId)?.fullName ?? null,
      }));
  },

  add_qc_record({ p_org, p }, caller, tables, { clock }) {
    mustWorkInLaboratory(caller, tables, p_org);
    const texts = Object.entries(p).map(([name, text]) => [name, text.trim()]);
    tables.qualityControls.insert({
      ...(Object.fromEntries(texts) as unknown as NewQualityControl),
      organisationId: p_org,
      performedAt: clock.now(),
      userId: caller.mustBeSignedIn(),
    });
    return null;
  },
};
