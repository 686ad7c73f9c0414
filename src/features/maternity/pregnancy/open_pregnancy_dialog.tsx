import { useQueryClient } from '@tanstack/react-query';
import type { NewPregnancy, PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { addToRecord, explainPregnancy } from './pregnancies';
import type { FormProps } from './pregnancy_forms';
import { dueDateMethods } from './pregnancy_words';

const questions = [
  { kind: 'date', name: 'lmp_date', label: ['Dernières règles', 'Last period'] },
  {
    kind: 'select',
    name: 'edd_method',
    label: ['Méthode', 'Method'],
    options: dueDateMethods.options,
    assumed: 'LMP',
  },
  {
    kind: 'date',
    name: 'edd',
    label: ['Date prévue', 'Due date'],
    when: ({ edd_method = 'LMP' }) => edd_method !== 'LMP',
  },
  {
    kind: 'row',
    items: [
      { kind: 'whole', name: 'gravida', label: ['Gestité', 'Gravida'] },
      { kind: 'whole', name: 'para', label: ['Parité', 'Para'] },
    ],
  },
  {
    kind: 'text',
    name: 'obstetric_history',
    label: ['Antécédents obstétricaux', 'Obstetric history'],
    lines: 3,
  },
  {
    kind: 'text',
    name: 'risk_factors',
    label: ['Facteurs de risque documentés (séparés par ;)', 'Documented risk factors (separated by ;)'],
    lines: 2,
  },
] as const satisfies Questions;

const isSame = (row: PregnancySummary, sent: NewPregnancy): boolean =>
  row.status === 'ONGOING' &&
  (row.lmp_date ?? '') === sent.lmp_date &&
  row.edd_method === sent.edd_method &&
  String(row.gravida ?? '') === sent.gravida &&
  (row.obstetric_history ?? '') === sent.obstetric_history;

const written = (count: number | null): string => (count == null ? '' : String(count));

/** Begins to follow a pregnancy. Nothing of it needs to be known yet. */
export function OpenPregnancyDialog({ patientId, label, ...kept }: FormProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      {...kept}
      stays
      title={pickLocalized('Ouvrir le dossier de grossesse', 'Open pregnancy record')}
      saveLabel={pickLocalized('Ouvrir', 'Open')}
      subject={label}
      questions={questions}
      explain={explainPregnancy}
      save={({ lmp_date, edd, edd_method, gravida, para, obstetric_history, risk_factors }, sending) =>
        addToRecord(
          patientId,
          sending,
          holders,
          {
            rowsOf: (all) => all,
            isSame,
            create: (p: NewPregnancy) => callAppRpc('open_pregnancy', { p_patient: patientId, p }),
          },
          {
            lmp_date: lmp_date ?? '',
            edd: edd ?? '',
            edd_method,
            gravida: written(gravida),
            para: written(para),
            obstetric_history,
            risk_factors: risk_factors.split(';').flatMap((factor) => factor.trim() || []),
          },
        )
      }
    />
  );
}
