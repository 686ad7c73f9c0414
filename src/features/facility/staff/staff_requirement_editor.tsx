/*
 * Creates or edits one internal document rule of a facility in a dialog. Whether a `rule` is given
 * decides the path: an existing one is sent straight to the backend under its id, while a new one
 * goes through `createOnce`, which is given the facility's list of rules and `isSame` to compare
 * with. Both paths use the same `send` and end by reloading the staff data.
 */
import { useQueryClient } from '@tanstack/react-query';
import type { DocumentRuleChanges, StaffRequirement } from '../../../../contract/facility/staff_rules';
import { shortestNote } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { documentRulesProvider, reloadStaff } from './staff';
import { staffCategories, staffRelations } from './staff_words';

/**
 * `isNew` has no view: it travels with the answers only so that the question `active` can hide
 * itself for a new rule. Leaving all categories or relation types unticked means that the rule
 * holds for everyone.
 */
const questions = [
  {
    kind: 'text',
    name: 'label_fr',
    label: ['Intitulé', 'Label'],
    required: true,
    fewest: shortestNote,
    missing: ['Écrivez au moins 3 caractères.', 'Write at least 3 characters.'],
  },
  { kind: 'consent', name: 'mandatory', label: ['Obligatoire', 'Mandatory'] },
  { kind: 'consent', name: 'has_expiry', label: ["A une date d'expiration", 'Has an expiry date'] },
  { kind: 'own', name: 'isNew', view: null },
  { kind: 'consent', name: 'active', label: 'Active', when: ({ isNew }) => isNew !== true },
  {
    kind: 'chips',
    name: 'categories',
    label: ['Catégories concernées (aucune = toutes)', 'Categories (none = all)'],
    options: staffCategories.options,
  },
  {
    kind: 'chips',
    name: 'relation_types',
    label: ['Types de relation (aucun = tous)', 'Relation types (none = all)'],
    options: staffRelations.options,
  },
  {
    kind: 'text',
    name: 'source_note',
    label: ['Source ou justification', 'Source or justification'],
    lines: 2,
  },
] as const satisfies Questions;

/**
 * A row counts as the rule being sent when it is internal and bears the same French label. A
 * platform rule with that label is not taken for it.
 */
const isSame = (row: StaffRequirement, sent: DocumentRuleChanges): boolean =>
  row.internal && row.label_fr === sent.label_fr;

/** A paper that the facility itself asks for. */
export function StaffRequirementEditor({
  facilityId,
  rule,
}: {
  /**
   * Also stands in for the rule's id in `about` while a new rule has none.
   */
  facilityId: string;
  /**
   * Left out for a new rule, which then starts as mandatory, without expiry and for all
   * categories.
   */
  rule?: StaffRequirement;
}) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  // A `null` id marks a rule that doesn't exist yet.
  const send = (p: DocumentRuleChanges) =>
    callAppRpc('save_staff_requirement', { p_org: facilityId, p_id: rule?.id ?? null, p });
  return (
    <FormDialog
      name="document_rule"
      about={rule?.id ?? facilityId}
      title={pickLocalized('Pièce exigée (règle interne)', 'Required document (internal rule)')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      start={{
        isNew: !rule,
        label_fr: rule?.label_fr ?? '',
        mandatory: rule?.mandatory ?? true,
        has_expiry: rule?.has_expiry ?? false,
        active: rule?.active ?? true,
        categories: rule?.categories ?? [],
        relation_types: rule?.relation_types ?? [],
        source_note: rule?.source_note ?? '',
      }}
      save={async ({ isNew, ...answers }, { createOnce }) => {
        // `isNew` was taken out of the answers above, so it never reaches the backend.
        if (rule) await send(answers);
        else {
          const list = documentRulesProvider(facilityId);
          // `active` is set here because its question isn't shown for a new rule.
          await createOnce(
            { list, rowsOf: (rows) => rows, isSame, create: send },
            { ...answers, active: true },
          );
        }
        // Reached only when saving succeeded, as a failed call leaves the function before it.
        reloadStaff(holders);
      }}
    />
  );
}
