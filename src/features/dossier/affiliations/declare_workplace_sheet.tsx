import IcRoundSearch from '~icons/ic/round-search';
import { callAppRpc } from '../../../core/backend/backend';
import { mustBeOk } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { type Suggestion, SuggestionField } from '../../../core/ui/fields/suggestion_field';
import { explainDeclaration, positionOf, positionQuestions } from './declaration';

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

const questions = [
  { kind: 'own', name: 'organisation', read: textOf, view: <OrganisationQuestion /> },
  ...positionQuestions,
] as const satisfies Questions;

/** A professional names the facility where she works; closes with true once it has been asked to confirm. */
export function DeclareWorkplaceSheet() {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="workplace"
      about={null}
      title={pickLocalized('Déclarer un établissement', 'Declare a workplace')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send request')}
      questions={questions}
      isReady={({ organisation }) => organisation !== ''}
      explain={explainDeclaration}
      save={async ({ organisation, ...position }) => {
        mustBeOk(await callAppRpc('declare_affiliation', { p_org: organisation, ...positionOf(position) }));
      }}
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
