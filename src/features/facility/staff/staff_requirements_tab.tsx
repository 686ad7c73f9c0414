/*
 * Lists the document rules that apply to a facility's staff, the platform's and its own, and opens
 * the editor for the latter. One query feeds the list and the pull to refresh. A row can be
 * pressed only if its rule is internal, and the button at the bottom opens the same editor empty.
 * The editor reloads the staff data itself after saving, so nothing here waits for its result.
 */
import { useQuery } from '@tanstack/react-query';
import IcOutlineRule from '~icons/ic/outline-rule';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundPublic from '~icons/ic/round-public';
import type { StaffRequirement } from '../../../../contract/facility/staff_rules';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';
import { documentRulesProvider } from './staff';
import { StaffRequirementEditor } from './staff_requirement_editor';
import { staffCategoryLabel } from './staff_words';

/** Which papers the facility asks of its staff. */
export function StaffRequirementsTab({ facilityId }: FacilityTabProps) {
  const pickLocalized = usePickLocalized();
  // `AsyncContent` takes the whole query and hands on its rows, while `refetch` from the same
  // query serves the refresh of the page.
  const rules = useQuery(documentRulesProvider(facilityId));
  // Without a rule the editor starts a new one. `void` drops the promise on purpose, since the
  // dialog gives back nothing that is needed here.
  const editStaffRequirement = (rule?: StaffRequirement) =>
    void pushView(<StaffRequirementEditor facilityId={facilityId} rule={rule} />, 'dialog');
  // Platform rules get no `onPress`, which keeps them out of the editor: it writes internal rules
  // only.
  return (
    <PageBody wide onRefresh={rules.refetch}>
      <SectionTitle
        title={pickLocalized(
          'Pièces demandées lors des déclarations de personnel',
          'Documents requested for staff declarations',
        )}
      />
      <p>
        {pickLocalized(
          "Les règles de la plateforme portent leur statut légal (« à confirmer » tant qu'une autorité ne l'a pas validé). Vous pouvez ajouter des règles internes propres à votre établissement.",
          'Platform rules carry their legal status ("to be confirmed" until an authority validates it). You can add internal rules for your facility.',
        )}
      </p>
      <AsyncContent of={rules}>
        {(rows) => (
          <CardColumns inRows>
            {rows.map((rule) => (
              <RuleRow
                key={rule.id}
                rule={rule}
                onPress={rule.internal ? () => editStaffRequirement(rule) : undefined}
              />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Ajouter une règle interne', 'Add an internal rule')}
          icon={<IcRoundAdd />}
          onPress={() => editStaffRequirement()}
        />
      </BottomBar>
    </PageBody>
  );
}

/**
 * Shows one rule as a row. `onPress` is optional, and the caller leaves it out for rules that the
 * facility may not change.
 */
function RuleRow({ rule, onPress }: { rule: StaffRequirement; onPress?: () => void }) {
  const pickLocalized = usePickLocalized();
  const { mandatory, internal, active, legal_status, categories, has_expiry } = rule;
  const label = pickLocalized(rule.label_fr, rule.label_en);
  // The legal status counts only for platform rules, so internal ones are answered first. Any
  // value other than `CONFIRMED`, an absent one included, reads as still to be confirmed, so that
  // no rule is presented as law by default.
  const status = () => {
    if (internal) return pickLocalized('règle interne', 'internal rule');
    return legal_status === 'CONFIRMED'
      ? pickLocalized('exigence confirmée', 'confirmed requirement')
      : pickLocalized('exigence légale à confirmer', 'legal requirement to be confirmed');
  };
  // Only an explicit `false` turns a rule grey and "disabled"; a missing `active` counts as
  // active. A mandatory rule gets a star after its label. Missing and empty categories both read
  // "all categories", as in the editor. An internal rule for `NURSE` and `MIDWIFE` with expiry
  // reads "internal rule • Nurse, Midwife • with expiry".
  return (
    <ListRow
      leading={internal ? <IcOutlineRule /> : <IcRoundPublic />}
      tone={active === false ? 'grey' : 'blue'}
      title={mandatory ? `${label} *` : label}
      subtitle={[
        status(),
        categories?.length
          ? categories.map((code) => staffCategoryLabel(pickLocalized, code)).join(', ')
          : pickLocalized('toutes catégories', 'all categories'),
        has_expiry && pickLocalized('avec expiration', 'with expiry'),
        active === false && pickLocalized('désactivée', 'disabled'),
      ]
        .filter(Boolean)
        .join(' • ')}
      onPress={onPress}
    />
  );
}
