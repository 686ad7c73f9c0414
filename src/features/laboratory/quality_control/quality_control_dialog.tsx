import { useQueryClient } from '@tanstack/react-query';
import type { NewQualityControl, QualityControlRow } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { isSameControl, qualityControlsProvider, verdicts } from './quality_controls';

const isFailed = ({ result }: JsonMap): boolean => result === 'FAIL';

const questions = [
  { kind: 'text', name: 'equipment', label: ['Équipement / automate', 'Equipment / analyser'] },
  { kind: 'text', name: 'test_name', label: ['Analyse contrôlée', 'Test controlled'] },
  { kind: 'text', name: 'control_level', label: ['Niveau du contrôle', 'Control level'] },
  { kind: 'text', name: 'control_lot', label: ['Lot du contrôle', 'Control lot'] },
  {
    kind: 'text',
    name: 'expected_value',
    label: ['Valeur attendue (fournisseur)', 'Expected value (supplier)'],
  },
  { kind: 'text', name: 'measured_value', label: ['Valeur mesurée', 'Measured value'] },
  { kind: 'text', name: 'unit', label: ['Unité', 'Unit'] },
  {
    kind: 'select',
    name: 'result',
    label: ['Résultat', 'Result'],
    look: 'segments',
    options: verdicts.options,
    assumed: 'PASS',
  },
  {
    kind: 'text',
    name: 'anomaly',
    label: ['Anomalie constatée *', 'Anomaly found *'],
    lines: 2,
    when: isFailed,
    lasts: true,
  },
  {
    kind: 'text',
    name: 'corrective_action',
    label: ['Action corrective', 'Corrective action'],
    lines: 2,
    when: isFailed,
    lasts: true,
  },
] as const satisfies Questions;

/** One run of control material. Whether it has passed is for her to say who has looked at it. */
export function QualityControlDialog({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const controls = qualityControlsProvider(organisationId);
  return (
    <FormDialog
      name="quality control"
      about={organisationId}
      ofNow
      title={pickLocalized('Contrôle qualité', 'Quality control')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      save={async (control, { createOnce }) => {
        await createOnce(
          {
            list: controls,
            rowsOf: (rows: QualityControlRow[]) => rows,
            isSame: isSameControl,
            create: (p: NewQualityControl) => callAppRpc('add_qc_record', { p_org: organisationId, p }),
          },
          control,
        );
        void holders.invalidateQueries(controls);
      }}
    />
  );
}
