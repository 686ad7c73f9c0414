import { queryOptions } from '@tanstack/react-query';
import { shortestText } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { externalCoverageKinds } from './membership_words';

const questions = [
  { kind: 'select', name: 'kind', label: 'Type', options: externalCoverageKinds, assumed: 'MUTUELLE' },
  { kind: 'text', name: 'name', label: ["Nom de l'organisme", 'Organisation name'] },
  { kind: 'text', name: 'number', label: ["Numéro d'adhérent (facultatif)", 'Member number (optional)'] },
  {
    kind: 'date',
    name: 'until',
    label: ["Valable jusqu'au (facultatif)", 'Valid until (optional)'],
    range: (today) => ({
      first: formatIsoDate(today),
      last: formatIsoDate(new Date(today.getFullYear() + 10, 0, 1)),
    }),
  },
] as const satisfies Questions;

const declaredNow = queryOptions({
  queryKey: ['insurance', 'declared'],
  queryFn: async () => (await callAppRpc('my_external_coverages')) ?? [],
  staleTime: 0,
  gcTime: 0,
});

/** For a mutual, an insurer or an employer that isn't on Tuvela; it closes with true. */
export function ExternalCoverageSheet() {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="external coverage"
      about={null}
      title={pickLocalized('Renseigner une couverture', 'Add a coverage')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      isReady={({ name }) => name.length >= shortestText}
      save={async function declareExternalCoverage({ kind, name, number, until }, { createOnce }) {
        await createOnce(
          {
            list: declaredNow,
            rowsOf: (rows) => rows,
            isSame: (row, sent) =>
              row.name === sent.p_name &&
              row.kind === sent.p_kind &&
              row.member_number === sent.p_member_number,
            create: (sent) => callAppRpc('declare_external_coverage', sent),
          },
          { p_kind: kind, p_name: name, p_member_number: number || null, p_valid_until: until },
        );
        return true;
      }}
    />
  );
}
