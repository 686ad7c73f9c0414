/*
 * Decides which documents a staff declaration must carry, and lets a facility see and edit its
 * rules. A rule without an organisation belongs to the platform and counts for every facility; the
 * others count for their own alone. The procedures read through the same filters as the checklist,
 * so a preview for a category and relation shows what a declaration of that kind will be asked.
 */
import type { StaffProcedures } from '../../../contract/facility/staff';
import type { StaffRequirement } from '../../../contract/facility/staff_rules';
import { shortestNote } from '../../../contract/written_texts';
import type { Implementation } from '../../engine/implementation';
import { Refusal } from '../../engine/refusal';
import type { Tables } from '../../tables';
import type { StaffDeclaration, StaffDocumentRule } from './tables';

type Rule = Readonly<StaffDocumentRule>;

const isOf = (organisationId: string) => (rule: Rule) =>
  rule.organisationId === null || rule.organisationId === organisationId;

const rowOf = (rule: Rule): StaffRequirement => ({
  id: rule.id,
  label_fr: rule.labelFr,
  label_en: rule.labelEn,
  mandatory: rule.mandatory,
  internal: rule.organisationId !== null,
  active: rule.active,
  legal_status: rule.legalStatus,
  categories: rule.categories,
  relation_types: rule.relations,
  has_expiry: rule.hasExpiry,
  source_note: rule.sourceNote || null,
});

/**
 * No more than the matching needs, so the rules can be asked for before there is a declaration.
 */
type Engagement = Pick<StaffDeclaration, 'organisationId' | 'category' | 'relation_type'>;

/** What a declaration of that kind must carry now. */
export const rulesFor = (tables: Tables, { organisationId, category, relation_type }: Engagement): Rule[] =>
  tables.staffDocumentRules.where(
    (rule) =>
      rule.active &&
      isOf(organisationId)(rule) &&
      (rule.categories.length === 0 || rule.categories.includes(category)) &&
      (rule.relations.length === 0 || rule.relations.includes(relation_type)),
  );

type RuleProcedures = Pick<
  StaffProcedures,
  'facility_staff_requirements' | 'staff_requirements_for' | 'save_staff_requirement'
>;

export const staffRuleProcedures: Implementation<RuleProcedures> = {
  facility_staff_requirements({ p_org }, caller, { staffDocumentRules }) {
    caller.mustManage(p_org);
    // Inactive rules are listed too, unlike in rulesFor, so that a facility can switch them on
    // again.
    return staffDocumentRules.where(isOf(p_org)).map(rowOf);
  },

  staff_requirements_for({ p_org, p_category, p_relation }, caller, tables) {
    caller.mustManage(p_org);
    const engagement = { organisationId: p_org, category: p_category, relation_type: p_relation };
    return rulesFor(tables, engagement).map(rowOf);
  },

  save_staff_requirement({ p_org, p_id, p }, caller, { staffDocumentRules }) {
    caller.mustManage(p_org);
    const labelFr = p.label_fr.trim();
    // Measured after trimming, so spaces don't help a label to reach the shortest length.
    if (labelFr.length < shortestNote) throw new Refusal('FIELDS_MISSING');
    const changes = {
      labelFr,
      // The facility writes its rules in one language only.
      labelEn: labelFr,
      mandatory: p.mandatory,
      hasExpiry: p.has_expiry,
      active: p.active,
      categories: p.categories,
      relations: p.relation_types,
      sourceNote: p.source_note.trim(),
    };
    if (p_id === null) {
      staffDocumentRules.insert({ organisationId: p_org, code: null, legalStatus: null, ...changes });
      return null;
    }
    // A platform rule has null as its organisation, which never equals p_org, so a facility can't
    // change it. The same check stops a rule of another facility.
    caller.must(staffDocumentRules.mustGet(p_id).organisationId === p_org);
    // Organisation, code and legal status are not among the changes and stay as they were.
    staffDocumentRules.update(p_id, changes);
    return null;
  },
};
