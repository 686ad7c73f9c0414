import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { BirthInfoRow } from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { TextField } from '../../../core/ui/fields/text_field';
import { Muted } from '../overview/record_section';
import {
  type BirthMeasure,
  birthInfoProvider,
  birthRecordOf,
  type TypedBirth,
  typedBirth,
  unreadableIn,
} from './birth_data';
import styles from './birth_data_sheet.module.css';

/** Answers whether something has been saved. */
export const editBirthData = async (info: BirthInfoRow, patientId: string): Promise<boolean> =>
  (await pushView<true>(<BirthDataSheet info={info} patientId={patientId} />, 'sheet')) ?? false;

const rows: Partial<Record<BirthMeasure, Wording>>[] = [
  { weeks: ['Semaines (SA)', 'Weeks'], days: ['Jours', 'Days'] },
  {
    birth_weight_g: ['Poids (g)', 'Weight (g)'],
    birth_length_cm: ['Taille (cm)', 'Length (cm)'],
    birth_head_circ_cm: ['PC (cm)', 'HC (cm)'],
  },
  { apgar_1: 'Apgar 1\u00a0min', apgar_5: 'Apgar 5\u00a0min', apgar_10: 'Apgar 10\u00a0min' },
];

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
}

function BirthDataSheet({ info, patientId }: BirthDataSheetProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [typed, setTyped] = useState(() => typedBirth(info));
  const [wrong, setWrong] = useState<readonly string[]>([]);
  const change = (name: keyof TypedBirth) => (value: string) => {
    setTyped((before) => ({ ...before, [name]: value }));
    setWrong((before) => before.filter((each) => each !== name));
  };

  async function saveBirthData() {
    await callAppRpc('save_birth_record', { p_patient: patientId, p_data: birthRecordOf(typed) });
    void holders.invalidateQueries(birthInfoProvider(patientId));
  }

  return (
    <SavingDialog
      title={pickLocalized('Données de naissance', 'Birth data')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      check={() => {
        const unreadable = unreadableIn(typed);
        setWrong(unreadable);
        return unreadable.length === 0;
      }}
      save={saveBirthData}
      explain={explain}
    >
      <Muted>
        {pickLocalized(
          "D'après le carnet de santé ou le document de sortie de la maternité. Une saisie par un professionnel fait foi.",
          'From the health booklet or maternity discharge document. A professional entry prevails.',
        )}
      </Muted>
      {rows.map((row, index) => (
        <div key={index} className={styles.row}>
          {(Object.entries(row) as [BirthMeasure, Wording][]).map(([name, label]) => (
            <DecimalInputField
              key={name}
              label={text(label)}
              value={typed[name]}
              error={wrong.includes(name) ? pickLocalized('Valeur invalide', 'Invalid value') : null}
              onChange={change(name)}
            />
          ))}
        </div>
      ))}
      <TextField
        label={pickLocalized('Antécédents néonatals', 'Neonatal history')}
        multiline
        maxLength={2000}
        value={typed.neonatal_history}
        onChange={change('neonatal_history')}
      />
    </SavingDialog>
  );
}
