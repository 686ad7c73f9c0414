import { useRef, useState } from 'react';
import type { DocumentParams, RequiredDocumentRow } from '../../../../contract/application/documents';
import { callAppRpc } from '../../../core/backend/backend';
import { signedInUserId } from '../../../core/backend/stored_session';
import { type AppError, toAppError } from '../../../core/errors/app_error';
import { FormMapProvider } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { checkForm } from '../../../core/form/form_problems';
import { textOf } from '../../../core/form/text_answer';
import { useBackGuard, usePage, useWhileOpen } from '../../../core/navigation/page_context';
import { deleteStoredFile, readStoredFile } from '../../../core/platform/file_store';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { Form } from '../../../core/ui/fields/form';
import { newDocumentPath, storeDocument } from '../documents/compliance_storage';
import { documentQuestions } from '../documents/required_documents';
import { trimmedOrNull } from '../filing/sent_values';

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
  const page = usePage();
  const language = useLanguage();
  const pickLocalized = usePickLocalized();
  const [items] = useState(() => questionsAbout(requirement));
  const [form] = useState(() => createFormMap());
  const upload = useRef({ file: '', path: '', hasArrived: false });
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<AppError | null>(null);

  useWhileOpen(() => {
    const taken = new Set<string>();
    const stopListening = form.state.subscribe(({ values }) => taken.add(textOf(values.path)));
    return () => {
      stopListening();
      for (const file of taken) void deleteStoredFile(file).catch(() => {});
    };
  });

  useBackGuard(() => busy);

  /** The same photo is stored once, however often it is tried. */
  async function storePhoto(file: string): Promise<string> {
    if (upload.current.file !== file) {
      const path = newDocumentPath(organisationId ?? signedInUserId(), requirement.code);
      upload.current = { file, path, hasArrived: false };
    }
    const { path, hasArrived } = upload.current;
    if (hasArrived) return path;
    const photo = await readStoredFile(file);
    if (!photo) throw new Error('The photo has gone');
    await storeDocument(path, photo);
    upload.current.hasArrived = true;
    return path;
  }

  async function sendComplianceDocument() {
    if (!checkForm(form, items)) return;
    setBusy(true);
    setError(null);
    try {
      const { path, number, authority, expires } = form.values();
      const document: DocumentParams = {
        p_requirement_code: requirement.code,
        p_document_path: await storePhoto(textOf(path)),
        p_number: trimmedOrNull(number),
        p_issuing_authority: trimmedOrNull(authority),
        p_expires_on: trimmedOrNull(expires),
      };
      if (organisationId)
        await callAppRpc('submit_facility_license', { p_org_id: organisationId, ...document });
      else await callAppRpc('submit_professional_credential', document);
      page.close(true);
    } catch (failure) {
      setError(toAppError(failure));
    } finally {
      setBusy(false);
    }
  }

  return (
    <DialogFrame title={pickLocalized(requirement.label_fr, requirement.label_en)}>
      <Form leadsOn onSubmit={sendComplianceDocument}>
        <FormMapProvider form={form}>
          <FormItems items={items} />
        </FormMapProvider>
        {error && <ErrorBanner message={error.messageIn(language)} />}
        <PrimaryButton
          type="submit"
          label={pickLocalized('Envoyer la pièce', 'Send the document')}
          busy={busy}
        />
      </Form>
    </DialogFrame>
  );
}
