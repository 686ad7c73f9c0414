import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { CovidTestParams } from '../../../../contract/record/record';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce } from '../../../core/backend/create_once';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { DateField } from '../../../core/ui/fields/date_field';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { TextField } from '../../../core/ui/fields/text_field';
import { recordOverviewProvider } from './record_overview';

const firstTests = '2020-01-01';

type TestType = 'PCR' | 'ANTIGEN' | 'OTHER';
type Answer = 'yes' | 'no';

/** Lets a patient declare a COVID test of hers. */
export function CovidTestDialog() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [today] = useState(() => formatIsoDate(new Date()));
  const [testedOn, setTestedOn] = useState(today);
  const [result, setResult] = useState<CovidTestParams['p_result']>('NEGATIVE');
  const [testType, setTestType] = useState<TestType | null>(null);
  const [hospitalized, setHospitalized] = useState<Answer | null>(null);
  const [facility, setFacility] = useState('');
  const [create] = useState(() =>
    createOnce({
      holders,
      list: recordOverviewProvider,
      rowsOf: ({ covid_tests }) => covid_tests,
      isSame: (row, sent: CovidTestParams) =>
        row.tested_on === sent.p_tested_on && row.result === sent.p_result,
      create: (sent) => callAppRpc('add_covid_test', sent),
    }),
  );
  const isPositive = result === 'POSITIVE';
  return (
    <SavingDialog
      title={pickLocalized('Ajouter un test COVID', 'Add a COVID test')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      disabled={testedOn < firstTests || testedOn > today}
      save={async () => {
        await create({
          p_tested_on: testedOn,
          p_result: result,
          p_test_type: testType,
          p_hospitalized: isPositive && hospitalized ? hospitalized === 'yes' : null,
          p_facility: facility.trim() || null,
        });
        void holders.invalidateQueries(recordOverviewProvider);
      }}
    >
      <DateField
        label={pickLocalized('Date du test', 'Test date')}
        required
        min={firstTests}
        max={today}
        defaultValue={testedOn}
        onChange={setTestedOn}
      />
      <SegmentedChoice
        label={pickLocalized('Résultat', 'Result')}
        options={[
          { value: 'NEGATIVE', label: pickLocalized('Négatif', 'Negative') },
          { value: 'POSITIVE', label: pickLocalized('Positif', 'Positive') },
        ]}
        value={result}
        onChange={setResult}
      />
      <ChoiceChips
        label={pickLocalized('Type de test', 'Kind of test')}
        options={[
          { value: 'PCR', label: 'PCR' },
          { value: 'ANTIGEN', label: pickLocalized('Test rapide', 'Rapid antigen') },
          { value: 'OTHER', label: pickLocalized('Autre', 'Other') },
        ]}
        value={testType}
        onChange={setTestType}
      />
      {isPositive && (
        <ChoiceChips
          label={pickLocalized('Avez-vous été hospitalisé(e) ?', 'Were you hospitalised?')}
          options={[
            { value: 'yes', label: pickLocalized('Oui', 'Yes') },
            { value: 'no', label: pickLocalized('Non', 'No') },
          ]}
          value={hospitalized}
          onChange={setHospitalized}
        />
      )}
      {isPositive && hospitalized === 'yes' && (
        <TextField
          label={pickLocalized('Établissement', 'Facility')}
          value={facility}
          onChange={setFacility}
        />
      )}
    </SavingDialog>
  );
}
