import { useState } from 'react';
import type { DocumentParams, RequiredDocumentRow } from '../../../../contract/dossier/documents';
import { callAppRpc } from '../../../core/backend/backend';
import { newDocumentPath, storeDocument } from '../../../core/backend/compliance_storage';
import { signedInUserId } from '../../../core/backend/stored_session';
import { FormMapProvider } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { checkForm } from '../../../core/form/form_problems';
import { useTakenPhotos } from '../../../core/form/taken_photos';
import { textOf } from '../../../core/form/text_answer';
import { readStoredFile } from '../../../core/platform/file_store';
import { usePickLocalized } from '../../../core/text/language';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import type { Save } from '../../../core/ui/dialogs/use_saving';
import { trimmedOrNull } from '../filing/sent_values';
import { documentQuestions } from './required_documents';

interface ComplianceDocumentSheetProps {
  requirement: RequiredDocumentRow;
  /** Null for a document of the signed-in professional. */
  organisationId: string | null;
}

function questionsAbout({ code, has_expiry }: RequiredDocumentRow): FormItem[] {
  const { photo, number, expiry } = documentQuestions({
    code,
    label: ['Photo de la pièce', 'Photo of the document'],
    hasExpiry: has_expiry === true,
  });
  return [
    photo,
    number,
    {
      kind: 'text',
      name: 'authority',
      label: ['Autorité émettrice (facultatif)', 'Issuing authority (optional)'],
    },
    // Some authorisations bear no last day.
    ...(expiry ? [{ ...expiry, required: false }] : []),
    {
      kind: 'note',
      text: [
        "La pièce est chiffrée et visible seulement par l'équipe de vérification.",
        'The document is encrypted and visible only to the verification team.',
      ],
    },
  ];
}

/** Sends one document that an application needs; closes with true once it has arrived. */
export function ComplianceDocumentSheet({ requirement, organisationId }: ComplianceDocumentSheetProps) {
  const pickLocalized = usePickLocalized();
  const [items] = useState(() => questionsAbout(requirement));
  const [form] = useState(() => createFormMap());

  useTakenPhotos(form, 'path');

  const sendComplianceDocument: Save = async (steps, onProgress) => {
    const { path: file, number, authority, expires } = form.values();
    const photo = await readStoredFile(textOf(file));
    if (!photo) throw new Error('The photo has gone');
    const owner = organisationId ?? signedInUserId();
    const path = await steps.once('path', file, () => newDocumentPath(owner, requirement.code));
    await steps.once('photo', path, () => storeDocument(path, photo, onProgress));
    const document: DocumentParams = {
      p_requirement_code: requirement.code,
      p_document_path: path,
      p_number: trimmedOrNull(number),
      p_issuing_authority: trimmedOrNull(authority),
      p_expires_on: trimmedOrNull(expires),
    };
    if (organisationId)
      await callAppRpc('submit_facility_license', { p_org_id: organisationId, ...document });
    else await callAppRpc('submit_professional_credential', document);
    return true;
  };

  return (
    <SavingDialog
      title={pickLocalized(requirement.label_fr, requirement.label_en)}
      saveLabel={pickLocalized('Envoyer la pièce', 'Send the document')}
      check={() => checkForm(form, items)}
      save={sendComplianceDocument}
    >
      <FormMapProvider form={form}>
        <FormItems items={items} />
      </FormMapProvider>
    </SavingDialog>
  );
}
