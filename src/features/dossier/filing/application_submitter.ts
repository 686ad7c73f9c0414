import type { AppProcedures } from '../../../../contract/backend';
import type { DocumentParams } from '../../../../contract/dossier/documents';
import {
  organisationRequiredDocuments,
  professionalRequiredDocuments,
  type RequiredDocumentKind,
} from '../../../../contract/dossier/required_documents';
import { uploadProfilePhoto } from '../../../core/account/upload_profile_photo';
import { callAppRpc } from '../../../core/backend/backend';
import { newDocumentPath, storeDocument } from '../../../core/backend/compliance_storage';
import { fieldsOf, type JsonMap, jsonMapOrEmpty, toJsonMapList } from '../../../core/backend/json_map';
import type { StepsDone } from '../../../core/backend/steps_done';
import { signedInUserId } from '../../../core/backend/stored_session';
import { mapAt } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { readStoredFile } from '../../../core/platform/file_store';
import { IdentityDocumentService } from '../../access/identity/identity_document_service';
import { toIdentityDocumentType } from '../../access/identity/identity_document_types';
import { organisationContactsList, organisationPayload, signaturePayload } from './organisation_payload';
import { extrasPayload, professionalPayload } from './professional_payload';
import { toIsoDate, trimmedOrNull } from './sent_values';

const readPhoto = async (file: unknown): Promise<Blob | null> => (file ? readStoredFile(textOf(file)) : null);

/** Files an application, one step after the other. Its answer is the backend's verdict on whether it is complete. */
export class ApplicationSubmitter {
  constructor(private readonly progress: StepsDone) {}

  async submitProfessionalApplication(form: JsonMap): Promise<JsonMap> {
    await this.acceptCurrentLegalDocuments();
    await this.uploadProfessionalPhoto(form);
    const application = professionalPayload(form);
    await this.callOnce('save_professional_application', application);
    const extras = extrasPayload(form);
    if (extras) await this.callOnce('save_professional_extras', { p: extras });
    await this.submitIdentityDocument(form);

    const { documents } = await callAppRpc('my_professional_application');
    const kinds = professionalRequiredDocuments(application.p_profession, application.p_specialty);
    await this.submitDocuments(form, kinds, documents, signedInUserId(), (document) => {
      const isRegistration = /CNOM|REGISTRATION/.test(document.p_requirement_code);
      const p_number = document.p_number ?? (isRegistration ? application.p_license_number : null);
      return callAppRpc('submit_professional_credential', { ...document, p_number });
    });
    this.progress.mustBeOwners();
    return jsonMapOrEmpty(await callAppRpc('submit_professional_application'));
  }

  async submitOrganisationApplication(form: JsonMap, knownId: string | null): Promise<JsonMap> {
    await this.acceptCurrentLegalDocuments();
    const application = organisationPayload(form);
    const saved = await this.progress.once('organisation', application, () =>
      callAppRpc('save_organization_application', { p_org: knownId, ...application }),
    );
    const p_org = fieldsOf<{ org_id: string }>(jsonMapOrEmpty(saved)).requiredText('org_id');
    await this.callOnce('save_organization_contacts', { p_org, p_contacts: organisationContactsList(form) });

    const applications = await callAppRpc('my_organization_applications');
    const documents = applications?.find(({ org_id }) => org_id === p_org)?.documents;
    const kinds = organisationRequiredDocuments(form.org_type);
    const p_issuing_authority = trimmedOrNull(form.authorization_authority);
    await this.submitDocuments(form, kinds, documents, p_org, (document) =>
      callAppRpc('submit_facility_license', { p_org_id: p_org, ...document, p_issuing_authority }),
    );
    await this.callOnce('sign_organization_application', { p_org, ...signaturePayload(form) });
    this.progress.mustBeOwners();
    return jsonMapOrEmpty(await callAppRpc('submit_organization_application', { p_org }));
  }

  private acceptCurrentLegalDocuments(): Promise<null> {
    return this.callOnce('accept_current_legal_documents');
  }

  private callOnce<Name extends keyof AppProcedures>(...call: Parameters<typeof callAppRpc<Name>>) {
    const [name, params] = call;
    return this.progress.once(name, params, () => callAppRpc(...call));
  }

  /** The application doesn't depend on it. */
  private async uploadProfessionalPhoto({ photo: file }: JsonMap): Promise<void> {
    try {
      const photo = await readPhoto(file);
      if (!photo) return;
      const firstSentAt = await this.progress.once('photo begun', file, Date.now);
      await this.progress.once('photo', file, () => uploadProfilePhoto(photo, firstSentAt));
    } catch {}
  }

  private async submitIdentityDocument(form: JsonMap): Promise<void> {
    const front = await readPhoto(form.id_front);
    if (!front || (await IdentityDocumentService.readIdentityStatus()) !== 'notSubmitted') return;
    const photos = [form.id_front, form.id_back];
    const firstSentAt = await this.progress.once('identity document begun', photos, Date.now);
    const type = toIdentityDocumentType(textOf(form.id_type));
    await IdentityDocumentService.submit({
      type,
      number: textOf(form.id_number),
      front,
      back: await readPhoto(form.id_back),
      expiresOn: toIsoDate(form.id_expires),
      otherLabel: type === 'VOTER_CARD' ? null : trimmedOrNull(form.id_other_label),
      firstSentAt,
    });
  }

  /** Sends the documents that the backend doesn't have yet, and those of which there is a new photo. */
  private async submitDocuments(
    form: JsonMap,
    kinds: readonly RequiredDocumentKind[],
    known: unknown,
    ownerId: string,
    submit: (document: DocumentParams) => Promise<unknown>,
  ): Promise<void> {
    const received = toJsonMapList(known)
      .filter(({ status }) => status === 'SUBMITTED' || status === 'ACCEPTED')
      .map(({ code }) => code);
    for (const { code } of kinds) {
      const told = mapAt(form, ['docs', code]);
      const hasChanged = this.progress.wasDoneOtherwise(`document ${code}`, told);
      if (received.includes(code) && !hasChanged) continue;
      const photo = await readPhoto(told.path);
      if (!photo) continue;
      await this.progress.once(`document ${code}`, told, async () => {
        const path = await this.uploadComplianceDocument(ownerId, code, told, photo);
        this.progress.mustBeOwners();
        await submit({
          p_requirement_code: code,
          p_document_path: path,
          p_number: trimmedOrNull(told.number),
          p_expires_on: toIsoDate(told.expires),
        });
      });
    }
  }

  private async uploadComplianceDocument(
    ownerId: string,
    code: string,
    told: JsonMap,
    photo: Blob,
  ): Promise<string> {
    const path = await this.progress.once(`path of ${code}`, told, () => newDocumentPath(ownerId, code));
    await storeDocument(path, photo);
    return path;
  }
}
