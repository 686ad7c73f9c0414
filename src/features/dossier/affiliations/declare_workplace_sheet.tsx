import { callAppRpc } from '../../../core/backend/backend';
import { mustBeOk } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { RadioRows } from '../../../core/ui/fields/radio_rows';
import { SearchField } from '../../../core/ui/fields/search_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { SearchResults } from '../../../core/ui/lists/search_results';
import { explainDeclaration, positionOf, positionQuestions } from './declaration';

const searchOrganisations = (query: string) => ({
  queryKey: ['search_organizations', query],
  queryFn: () => callAppRpc('search_organizations', { p_query: query }),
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

/** Without a word in it, the search finds everything that is offered. */
function OrganisationQuestion() {
  const pickLocalized = usePickLocalized();
  const { value: chosen, changeAll } = useFormField('organisation');
  const { value: name } = useFormField('organisation_name');
  const search = useSearch({ searchFor: searchOrganisations });
  const label = pickLocalized('Rechercher la structure (nom)', 'Search the facility (name)');
  const found = (search.isOpen && search.results.data) || [];
  const options = found.map(({ org_id, legal_name, zone_label, verified }) => ({
    value: org_id,
    label: legal_name,
    description: [zone_label, verified === true && '✓'].filter(Boolean).join(' '),
  }));
  // What she has chosen stays chosen, whatever she looks for afterwards.
  const kept = chosen && !found.some(({ org_id }) => org_id === chosen);
  const rows = kept ? [{ value: textOf(chosen), label: textOf(name) }, ...options] : options;
  return (
    <>
      <SearchField {...search.field} isLabelShown label={label} />
      <SearchResults of={search}>{() => null}</SearchResults>
      {rows.length > 0 && (
        <RadioRows
          label={pickLocalized('Structure', 'Facility')}
          options={rows}
          value={textOf(chosen) || null}
          onChange={(organisation) =>
            changeAll({
              organisation,
              organisation_name: rows.find(({ value }) => value === organisation)?.label,
            })
          }
        />
      )}
    </>
  );
}
