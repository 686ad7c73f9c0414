import { useQueryClient } from '@tanstack/react-query';
import type { BirthInfoRow } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import { usePickLocalized } from '../../../core/text/language';
import { birthInfoProvider } from './birth_data';
import { birthQuestions, birthRecordOf, knownBirth } from './birth_questions';

const explain = refusalSentences({
  PROFESSIONAL_RECORD_LOCKED: [
    'Ces données ont été saisies par un professionnel : seul un professionnel peut les modifier.',
    'This data was entered by a professional: only a professional can change it.',
  ],
  VALUE_OUT_OF_PLAUSIBLE_RANGE: [
    'Valeur impossible : vérifiez la saisie.',
    'Impossible value: please check your entry.',
  ],
});

interface BirthDataSheetProps {
  info: BirthInfoRow;
  patientId: string;
  name: string | undefined;
}

export function BirthDataSheet({ info, patientId, name }: BirthDataSheetProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="birth_data"
      about={patientId}
      title={pickLocalized('Données de naissance', 'Birth data')}
      subject={name}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={birthQuestions}
      start={knownBirth(info)}
      explain={explain}
      save={async (answers) => {
        await callAppRpc('save_birth_record', { p_patient: patientId, p_data: birthRecordOf(answers) });
        void holders.invalidateQueries(birthInfoProvider(patientId));
      }}
    />
  );
}
