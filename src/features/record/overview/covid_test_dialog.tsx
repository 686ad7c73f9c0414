import { useQueryClient } from '@tanstack/react-query';
import type { CovidTestParams } from '../../../../contract/record/record';
import { callAppRpc } from '../../../core/backend/backend';
import { given } from '../../../core/form/answers';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { recordOverviewProvider } from '../../../core/patient/record_overview';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';

const aboutTest = [
  {
    kind: 'date',
    name: 'testedOn',
    label: ['Date du test', 'Test date'],
    required: true,
    range: (today) => ({ first: '2020-01-01', last: formatIsoDate(today) }),
  },
  {
    kind: 'select',
    look: 'segments',
    name: 'result',
    label: ['Résultat', 'Result'],
    options: { NEGATIVE: ['Négatif', 'Negative'], POSITIVE: ['Positif', 'Positive'] },
    assumed: 'NEGATIVE',
  },
  {
    kind: 'select',
    look: 'chips',
    name: 'type',
    label: ['Type de test', 'Kind of test'],
    options: { PCR: 'PCR', ANTIGEN: ['Test rapide', 'Rapid antigen'], OTHER: ['Autre', 'Other'] },
  },
] as const satisfies Questions;

const aboutStay = [
  {
    kind: 'select',
    look: 'chips',
    name: 'hospitalized',
    label: ['Avez-vous été hospitalisé(e) ?', 'Were you hospitalised?'],
    options: { yes: ['Oui', 'Yes'], no: ['Non', 'No'] },
    when: given(aboutTest, ({ result }) => result === 'POSITIVE'),
  },
] as const satisfies Questions;

const questions = [
  ...aboutTest,
  ...aboutStay,
  {
    kind: 'text',
    name: 'facility',
    label: ['Établissement', 'Facility'],
    when: given([...aboutTest, ...aboutStay], ({ hospitalized }) => hospitalized === 'yes'),
    lasts: true,
  },
] as const satisfies Questions;

/** Lets a patient declare a COVID test of hers. */
export function CovidTestDialog() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="covid_test"
      about={null}
      title={pickLocalized('Ajouter un test COVID', 'Add a COVID test')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      today={{ testedOn: formatIsoDate(localNow()) }}
      save={async ({ testedOn, result, type, hospitalized, facility }, { createOnce }) => {
        await createOnce(
          {
            list: recordOverviewProvider,
            rowsOf: ({ covid_tests }) => covid_tests,
            isSame: (row, sent: CovidTestParams) =>
              row.tested_on === sent.p_tested_on && row.result === sent.p_result,
            create: (sent) => callAppRpc('add_covid_test', sent),
          },
          {
            p_tested_on: testedOn,
            p_result: result,
            p_test_type: type,
            p_hospitalized: hospitalized && hospitalized === 'yes',
            p_facility: facility || null,
          },
        );
        void holders.invalidateQueries(recordOverviewProvider);
      }}
    />
  );
}
