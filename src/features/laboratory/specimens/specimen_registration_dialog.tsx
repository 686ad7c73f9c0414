import { useQueryClient } from '@tanstack/react-query';
import type { NewSpecimen, SpecimenRow } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { type NamedPatient, PatientLine } from '../../../core/ui/facts/patient_line';
import { readSpecimensAgain, specimenBoardProvider } from './specimens';
import { typeWithPatient } from './tube_patient';

export interface ExaminedOrder {
  orderId: string;
  organisationId: string;
  patient: NamedPatient;
}

const questions = [
  {
    kind: 'text',
    name: 'specimen_type',
    label: ['Type (sang EDTA, urine, selles…)', 'Type (EDTA blood, urine, stool…)'],
  },
  { kind: 'text', name: 'container', label: ['Tube / contenant', 'Tube / container'] },
  { kind: 'consent', name: 'collected_by_me', label: ['Prélevé par moi', 'Collected by me'] },
  {
    kind: 'text',
    name: 'collector_name',
    label: ['Préleveur (si connu)', 'Collector (if known)'],
    when: ({ collected_by_me }) => collected_by_me !== true,
    lasts: true,
  },
] as const satisfies Questions;

const start = { collected_by_me: true };

/** What was taken, and by whom. */
export function SpecimenRegistrationDialog({ orderId, organisationId, patient }: ExaminedOrder) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="specimen"
      about={orderId}
      title={pickLocalized('Enregistrer le prélèvement', 'Register specimen')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      start={start}
      save={async (answers, { createOnce }) => {
        const registered = await createOnce(
          {
            list: specimenBoardProvider(organisationId, null),
            rowsOf: (rows: SpecimenRow[]) => rows,
            madeAt: (row) => row.collected_at,
            // Alike in everything else, it may be another patient's: her code must never get onto this tube.
            isSame: ({ lab_order_id, type }: SpecimenRow, sent: NewSpecimen) =>
              (lab_order_id ?? orderId) === orderId && type === sent.specimen_type,
            async create(p: NewSpecimen) {
              const row = await callAppRpc('register_specimen', {
                p_order: orderId,
                p_org: organisationId,
                p,
              });
              if (!row) throw new Error('The backend has registered no specimen');
              return row;
            },
          },
          { ...answers, specimen_type: typeWithPatient(answers.specimen_type, patient) },
        );
        void readSpecimensAgain(holders, organisationId);
        return registered;
      }}
    >
      <PatientLine patient={patient} />
    </FormDialog>
  );
}
