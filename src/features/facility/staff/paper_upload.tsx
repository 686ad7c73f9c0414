import { useQueryClient } from '@tanstack/react-query';
import { inMegabytes, largestFile } from '../../../../contract/bucket';
import type {
  ChecklistEntry,
  StaffDeclarationDetail,
} from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import { newDocumentPath } from '../../../core/backend/compliance_storage';
import { loadStorage } from '../../../core/backend/stored_files';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { isPageOnTop, type OpenPage, pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { type ChosenDocument, contentTypes } from '../../../core/platform/document_file';
import { formatIsoDate } from '../../../core/text/dates';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { pickDocument } from '../../../core/ui/fields/document_source_sheet';
import { reloadStaff } from './staff';
import { explainStaffRefusal } from './staff_words';

const largestPaper = largestFile['staff-documents'];

/** Asks for a paper of the declaration, for one of those that it must carry or for any other. */
export async function uploadStaffDocument(
  pickLocalized: PickLocalized,
  page: OpenPage,
  declaration: StaffDeclarationDetail,
  entry?: ChecklistEntry,
): Promise<void> {
  const chosen = await pickDocument(pickLocalized('Pièce justificative', 'Supporting document'));
  if (!chosen || !isPageOnTop(page)) return;
  if (chosen === 'otherType') {
    showMessageSnack(
      pickLocalized('Choisissez un PDF ou une image JPG ou PNG.', 'Choose a PDF or a JPG or PNG image.'),
    );
  } else if (chosen.file.size > largestPaper) {
    showMessageSnack(
      pickLocalized(
        `Fichier trop lourd (${inMegabytes(largestPaper)} Mo au maximum).`,
        `File too large (${inMegabytes(largestPaper)} MB maximum).`,
      ),
    );
  } else {
    await pushView(<PaperDialog declaration={declaration} entry={entry} chosen={chosen} />, 'dialog');
  }
}

const issueRange = (today: Date) => ({ first: '1960-01-01', last: formatIsoDate(today) });

const questions = [
  { kind: 'own', name: 'isOther', view: null },
  {
    kind: 'text',
    name: 'label',
    label: ['Type de document', 'Document type'],
    when: ({ isOther }) => isOther !== false,
  },
  {
    kind: 'text',
    name: 'reference',
    label: ['Numéro de référence (si applicable)', 'Reference number (if any)'],
  },
  { kind: 'text', name: 'issuer', label: ['Autorité ou organisme émetteur', 'Issuing authority'] },
  { kind: 'date', name: 'issued_on', label: ['Émis le', 'Issued on'], range: issueRange },
  { kind: 'expiry', name: 'expires_on', label: ['Expire le', 'Expires on'] },
] as const satisfies Questions;

interface PaperDialogProps {
  declaration: StaffDeclarationDetail;
  entry?: ChecklistEntry;
  chosen: ChosenDocument;
}

function PaperDialog({ declaration: { id, org_id }, entry, chosen }: PaperDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { file, title, extension } = chosen;
  const wanted = entry && pickLocalized(entry.label_fr, entry.label_en);
  return (
    <FormDialog
      name="staff_paper"
      // What was written about one file says nothing of another.
      about={`${id} ${entry?.requirement_id ?? ''} ${title} ${file.size}`}
      title={pickLocalized('Pièce justificative', 'Supporting document')}
      saveLabel={pickLocalized('Déposer', 'Upload')}
      questions={questions}
      start={{ isOther: !entry }}
      explain={explainStaffRefusal}
      save={async ({ isOther: _, label, ...answers }, { steps, onProgress }) => {
        const folder = `${org_id}/${id}`;
        const path = await steps.once('path', folder, () =>
          newDocumentPath(folder, entry?.code ?? 'OTHER', extension),
        );
        const contentType = contentTypes[extension];
        const { uploadFile } = await loadStorage();
        await uploadFile({ bucket: 'staff-documents', path, file, contentType, onProgress });
        const p = {
          ...answers,
          requirement_id: entry?.requirement_id ?? null,
          code: entry?.code ?? null,
          label: wanted ?? label,
          file_path: path,
          replaces_id: entry?.document_id ?? null,
        };
        await callAppRpc('add_staff_document', { p_declaration: id, p });
        reloadStaff(holders);
      }}
    >
      {wanted && <p>{wanted}</p>}
      <p>
        {title}.{extension}
      </p>
    </FormDialog>
  );
}
