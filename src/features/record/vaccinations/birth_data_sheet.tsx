import { useQueryClient } from '@tanstack/react-query';
import type { BirthInfoRow } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import { explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { usePickLocalized } from '../../../core/text/language';
import { birthInfoProvider } from './birth_data';
import { birthQuestions, birthRecordOf, describeBirth, knownBirth } from './birth_questions';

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
  const birth = birthInfoProvider(patientId);
  const start = knownBirth(info);
  // Both parents copy from the same health booklet, each on a phone of her own.
  const join = useJoinedChanges(birthRecordOf(start), describeBirth);
  return (
    <FormDialog
      name="birth_data"
      about={patientId}
      title={pickLocalized('Données de naissance', 'Birth data')}
      subject={name}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={birthQuestions}
      start={start}
      isShared
      explain={explainingClashes(explain)}
      save={async (answers, { opened }) => {
        const now = await holders.fetchQuery({ ...birth, staleTime: 0 });
        const earlier =
          opened && birthRecordOf({ ...start, ...opened, neonatal_history: opened.neonatal_history ?? '' });
        const p_data = join(birthRecordOf(answers), birthRecordOf(knownBirth(now)), earlier);
        await callAppRpc('save_birth_record', { p_patient: patientId, p_data });
        void holders.invalidateQueries(birth);
      }}
    />
  );
}
