import type { ExportRow, FacilityExportProcedures } from '../../contract/facility/exports';
import { managersOf } from '../account/managers';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { inWrittenOrder } from '../engine/rest/stored_value';
import type { World } from '../engine/world';
import { contentByKind, exportContent } from './export_content';
import { periodOf } from './reports';
import type { FacilityExport } from './tables';

const notice =
  "Modèle interne : le format officiel reste à confirmer auprès de l'autorité destinataire. Chaque génération est tracée.";

type Asked = Pick<FacilityExport, 'organisationId' | 'kind' | 'format' | 'from' | 'to' | 'generatedByUserId'>;

/** Makes the next version, unless nothing has changed since there was such a document last. */
export function makeExport(
  world: World,
  { generatedByUserId, ...asked }: Asked,
  generatedAt = world.clock.now(),
) {
  const { facilityExports } = world.tables;
  const { organisationId, kind, from, to } = asked;
  const period = from !== null && to !== null ? periodOf({ p_from: from, p_to: to }) : null;
  const content = exportContent(world, asked, period);
  const earlier = facilityExports.where(
    (each) => each.organisationId === organisationId && each.kind === kind,
  );
  const latest = earlier.findLast(
    ({ format, ...each }) => format === asked.format && each.from === from && each.to === to,
  );
  if (latest && JSON.stringify(latest.content) === JSON.stringify(content)) return latest;
  return facilityExports.insert({
    ...asked,
    generatedByUserId,
    content,
    version: earlier.length + 1,
    generatedAt,
    validatedByUserId: null,
    validatedAt: null,
    validationNote: null,
  });
}

export const exportProcedures: Implementation<FacilityExportProcedures> = {
  facility_export({ p_org, p_kind, p_format, p_from, p_to }, caller, tables, world): ExportRow {
    caller.mustManage(p_org);
    if (!Object.hasOwn(contentByKind, p_kind) || !['PDF', 'CSV'].includes(p_format)) {
      throw new Refusal('INVALID_TYPE');
    }
    if ((p_kind === 'PERIODIC_REPORT') !== (p_from !== null && p_to !== null)) {
      throw new Refusal('FIELDS_MISSING');
    }
    const made = makeExport(world, {
      organisationId: p_org,
      kind: p_kind,
      format: p_format,
      from: p_from,
      to: p_to,
      generatedByUserId: caller.mustBeSignedIn(),
    });
    return inWrittenOrder({
      export_id: made.id,
      kind: made.kind,
      version: made.version,
      generated_at: made.generatedAt,
      generated_by: tables.profiles.get(made.generatedByUserId)?.fullName ?? null,
      template_notice: notice,
      ...made.content,
    });
  },

  facility_exports({ p_org }, caller, tables) {
    caller.mustManage(p_org);
    return tables.facilityExports
      .where(({ organisationId }) => organisationId === p_org)
      .sort((one, other) => other.generatedAt.localeCompare(one.generatedAt))
      .map((made) => ({
        id: made.id,
        kind: made.kind,
        version: made.version,
        format: made.format,
        generated_at: made.generatedAt,
        generated_by_name: tables.profiles.get(made.generatedByUserId)?.fullName ?? null,
        period_from: made.from,
        period_to: made.to,
        validated_at: made.validatedAt,
        validated_by_name: tables.profiles.get(made.validatedByUserId)?.fullName ?? null,
      }));
  },

  validate_facility_export({ p_export, p_note }, caller, tables, { clock }) {
    const made = tables.facilityExports.mustGet(p_export);
    caller.mustManage(made.organisationId);
    const userId = caller.mustBeSignedIn();
    if (made.validatedAt !== null) {
      // The first answer was lost on its way.
      if (made.validatedByUserId === userId) return null;
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    const others = managersOf(tables, made.organisationId).filter((each) => each !== userId);
    caller.must(made.generatedByUserId !== userId || others.length === 0);
    tables.facilityExports.update(p_export, {
      validatedByUserId: userId,
      validatedAt: clock.now(),
      validationNote: p_note.trim() || null,
    });
    return null;
  },
};
