import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { createOnce } from '../../../core/backend/create_once';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormMapProvider } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { checkForm } from '../../../core/form/form_problems';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { type RecordOverview, recordOverviewProvider } from './record_overview';

/** Something that a patient adds to her own record. */
export interface ReportedEntry<Row> {
  title: Wording;
  items: readonly FormItem[];
  /** What is chosen before she has chosen anything. */
  known?: JsonMap;
  rowsOf: (overview: RecordOverview) => readonly Row[];
  isSame: (row: Row, answers: JsonMap) => boolean;
  insert: (patientId: string, answers: JsonMap) => Promise<unknown>;
}

interface AddEntryDialogProps<Row> {
  entry: ReportedEntry<Row>;
  patientId: string;
}

export function AddEntryDialog<Row>({ entry, patientId }: AddEntryDialogProps<Row>) {
  const { title, items, known, rowsOf, isSame, insert } = entry;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [form] = useState(() => createFormMap(known));
  const [create] = useState(() =>
    createOnce({
      holders,
      list: recordOverviewProvider,
      rowsOf,
      isSame,
      create: (sent: JsonMap) => insert(patientId, sent),
    }),
  );
  return (
    <SavingDialog
      title={text(title)}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      check={() => checkForm(form, items)}
      save={async () => {
        await create(form.values());
        void holders.invalidateQueries(recordOverviewProvider);
        showMessageSnack(pickLocalized('Enregistré (déclaré par vous)', 'Saved (reported by you)'));
      }}
    >
      <FormMapProvider form={form}>
        <FormItems items={items} />
      </FormMapProvider>
    </SavingDialog>
  );
}
