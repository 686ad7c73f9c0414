import { useQueryClient } from '@tanstack/react-query';
import type { AnswersTo } from '../../../core/form/answers';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { showMessageSnack } from '../../../core/navigation/snack';
import { type RecordOverview, recordOverviewProvider } from '../../../core/patient/record_overview';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';

/** Something that a patient adds to her own record. */
export interface ReportedEntry<Table extends Questions, Row> {
  /** Under which her answers are kept. */
  name: string;
  title: Wording;
  questions: Table;
  rowsOf: (overview: RecordOverview) => readonly Row[];
  isSame: (row: Row, answers: AnswersTo<Table>) => boolean;
  insert: (patientId: string, answers: AnswersTo<Table>) => Promise<unknown>;
}

interface AddEntryDialogProps<Table extends Questions, Row> {
  entry: ReportedEntry<Table, Row>;
  patientId: string;
}

export function AddEntryDialog<Table extends Questions, Row>({
  entry,
  patientId,
}: AddEntryDialogProps<Table, Row>) {
  const { name, title, questions, rowsOf, isSame, insert } = entry;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const create = (answers: AnswersTo<Table>) => insert(patientId, answers);
  return (
    <FormDialog
      name={name}
      about={patientId}
      title={text(title)}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      save={async (answers, { createOnce }) => {
        await createOnce({ list: recordOverviewProvider, rowsOf, isSame, create }, answers);
        void holders.invalidateQueries(recordOverviewProvider);
        showMessageSnack(pickLocalized('Enregistré (déclaré par vous)', 'Saved (reported by you)'));
      }}
    />
  );
}
