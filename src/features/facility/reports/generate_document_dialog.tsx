import { useQueryClient } from '@tanstack/react-query';
import type { ExportRow } from '../../../../contract/facility/exports';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { generateFacilityExport } from '../../activity_reports/facility_exports';
import { offeredKinds } from './export_kinds';
import { copyExport } from './give_out_export';

const questions = [
  {
    kind: 'select',
    name: 'document',
    label: 'Document',
    options: offeredKinds,
    assumed: 'IDENTITY_SHEET',
    required: true,
  },
  {
    kind: 'select',
    name: 'format',
    label: 'Format',
    options: { PDF: 'PDF', CSV: 'CSV' },
    look: 'segments',
    assumed: 'PDF',
    required: true,
  },
  {
    kind: 'note',
    text: [
      "Modèle interne : le format officiel reste à confirmer auprès de l'autorité destinataire. Chaque génération est tracée.",
      'Internal template: the official format is still to be confirmed with the recipient authority. Each generation is logged.',
    ],
  },
] as const satisfies Questions;

/** Makes a document of the facility's own data. A table is copied at once; a PDF is what the dialog closes with. */
export function GenerateDocumentDialog({ facilityId }: { facilityId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="facility_export"
      about={facilityId}
      title={pickLocalized('Générer un document', 'Generate a document')}
      saveLabel={pickLocalized('Générer', 'Generate')}
      questions={questions}
      save={async ({ document, format }, { steps }): Promise<ExportRow | null> => {
        const asked = { p_kind: document ?? 'IDENTITY_SHEET', p_format: format ?? 'PDF' };
        // Another try to copy it makes no other version.
        const made = steps.once('made', asked, () =>
          generateFacilityExport(holders, { p_org: facilityId, p_from: null, p_to: null, ...asked }),
        );
        if (asked.p_format === 'PDF') return made;
        await copyExport(made);
        return null;
      }}
    />
  );
}
