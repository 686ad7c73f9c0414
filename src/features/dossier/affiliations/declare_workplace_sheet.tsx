import IcRoundSearch from '~icons/ic/round-search';
import { callAppRpc } from '../../../core/backend/backend';
import { useFormField } from '../../../core/form/form_field';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { type Suggestion, SuggestionField } from '../../../core/ui/fields/suggestion_field';
import { DeclarationSheet } from './declaration_sheet';

const searchOrganisations = (query: string) => ({
  queryKey: ['search_organizations', query],
  queryFn: async (): Promise<Suggestion[]> =>
    (await callAppRpc('search_organizations', { p_query: query })).map(
      ({ org_id, legal_name, zone_label, verified }) => ({
        value: org_id,
        title: legal_name,
        subtitle: [zone_label, verified === true && '✓'].filter(Boolean).join(' '),
      }),
    ),
});

/** A professional names the facility where she works. */
export function DeclareWorkplaceSheet() {
  const pickLocalized = usePickLocalized();
  return (
    <DeclarationSheet
      title={pickLocalized('Déclarer un établissement', 'Declare a workplace')}
      items={[{ kind: 'own', view: <OrganisationQuestion /> }]}
      needs="organisation"
      declare={({ organisation }, position) =>
        callAppRpc('declare_affiliation', { p_org: textOf(organisation), ...position })
      }
    />
  );
}

function OrganisationQuestion() {
  const pickLocalized = usePickLocalized();
  const { value: name, changeAll } = useFormField('organisation_name');
  return (
    <SuggestionField
      label={pickLocalized('Rechercher la structure (nom)', 'Search the facility (name)')}
      icon={<IcRoundSearch />}
      // What stands in the field can be changed after the choice.
      note={name ? `✓ ${textOf(name)}` : undefined}
      suggestionsFor={searchOrganisations}
      onChoose={({ value, title }) => changeAll({ organisation: value, organisation_name: title })}
    />
  );
}
