import { afterAll, beforeAll, expect, test } from 'vitest';
import type { RequiredDocumentRow } from '../../contract/dossier/documents';
import { type Sandbox, startSandbox } from '../server';
import { confirmAddress, decide, newDevice, newestMessage } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

async function newAccount(kind: string) {
  const phone = newDevice(sandbox);
  const [email, password] = [`${kind.toLowerCase()}@example.test`, 'longenough1'];
  await phone.auth.signUp({ email, password, options: { data: { account_kind: kind, full_name: kind } } });
  await confirmAddress(sandbox);
  const userId = (await phone.signIn(email, password)).data.user?.id ?? '';
  const store = async (bucket: string, path: string) => {
    await phone.storage.from(bucket).upload(path, new Blob(['photo'], { type: 'image/jpeg' }));
    return path;
  };
  return { phone, email, userId, store };
}

const statuses = (documents: RequiredDocumentRow[] | null | undefined) =>
  documents?.map(({ status }) => status);

test('a nurse is told what is missing, corrected, approved, and has to renew', async () => {
  const { phone, email, userId, store } = await newAccount('NURSE');
  const save = (p_license_number: string | null) =>
    phone.call('save_professional_application', {
      p_profession: 'NURSE',
      p_license_number,
      p_licensing_body: null,
      p_specialty: null,
      p_zone_code: 'CD-SK-BUK',
      p_languages: ['fr', 'sw'],
      p_details: { phone: '+243812223344', date_of_birth: '1990-05-07', diploma_level: 'A1' },
    });
  const submit = () => phone.call('submit_professional_application');
  const read = () => phone.call('my_professional_application');

  expect(await submit()).toEqual({ ok: false, reason: 'APPLICATION_NOT_STARTED' });
  await expect(save('ONIC-1')).rejects.toThrow('TERMS_NOT_ACCEPTED');
  await phone.call('accept_current_legal_documents');
  expect(await save(null)).toEqual({ missing: ['affiliation', 'license_number', 'education'] });
  expect(await phone.call('my_onboarding_state')).toMatchObject({ pro_status: 'PENDING', approved: false });
  expect(await phone.call('my_identity_overview')).toMatchObject({
    phone: '+243812223344',
    phone_verified: false,
  });
  expect(await submit()).toMatchObject({ ok: false, reason: 'FIELDS_MISSING' });

  const studies = { country: 'CD', field_code: 'NURSING', diploma_code: 'A1', year: 2012 };
  const extras = { affiliations: [{ other_name: 'Dispensaire', is_primary: true }], education: [studies] };
  await phone.call('save_professional_extras', { p: extras });
  const told = await phone.call('save_professional_extras', { p: extras });
  expect(told.education).toHaveLength(1);
  expect(told.affiliations).toMatchObject([{ name: 'Dispensaire', is_primary: true }]);
  expect(await save('ONIC-1')).toEqual({ missing: [] });
  expect(await submit()).toEqual({ ok: false, reason: 'IDENTITY_DOCUMENT_REQUIRED' });
  await phone.call('submit_identity_document', {
    p_type: 'NATIONAL_ID_CARD',
    p_number: 'AB1234',
    p_front_path: await store('identity-documents', `${userId}/card.jpg`),
    p_back_path: null,
    p_issued_on: null,
    p_expires_on: null,
    p_issuing_authority: null,
    p_other_label: null,
  });
  expect(await submit()).toEqual({ ok: false, reason: 'DOCUMENTS_MISSING' });

  const send = async (code: string, path: string) =>
    phone.call('submit_professional_credential', {
      p_requirement_code: code,
      p_document_path: path,
      p_number: null,
      p_expires_on: null,
    });
  const [degree, registration] = (await read()).documents?.map(({ code }) => code) ?? [];
  const photo = await store('compliance-documents', `${userId}/degree.jpg`);
  await expect(send('PHARMACY_AUTHORIZATION', photo)).rejects.toThrow('DOCUMENT_TYPE_NOT_ACCEPTED');
  await expect(send(String(degree), `${userId}/none.jpg`)).rejects.toThrow('DOCUMENT_FILE_NOT_FOUND');
  await send(String(degree), photo);
  await send(String(registration), await store('compliance-documents', `${userId}/registration.jpg`));
  expect(await submit()).toEqual({ ok: true });
  expect(await submit()).toEqual({ ok: true });
  await save('ONIC-999');
  expect(await read()).toMatchObject({ status: 'DOCUMENTS_SUBMITTED', license_number: 'ONIC-1' });

  await decide(sandbox, 'correct_document', `NURSE: ${degree}`, { reason: 'Photo floue' });
  const corrected = await read();
  expect(corrected).toMatchObject({ status: 'CORRECTIONS_REQUIRED', rejection_reason: 'Photo floue' });
  expect(statuses(corrected.documents)).toEqual(['CORRECTIONS_REQUIRED', 'SUBMITTED']);
  expect(await submit()).toEqual({ ok: false, reason: 'DOCUMENTS_MISSING' });
  await send(String(degree), await store('compliance-documents', `${userId}/degree-again.jpg`));
  expect(await submit()).toEqual({ ok: true });

  await decide(sandbox, 'ask_for_document', 'NURSE, NURSE', { document: 'Certificat de bonne vie' });
  const asked = (await read()).documents?.at(-1);
  expect(asked).toMatchObject({ label_fr: 'Certificat de bonne vie', status: null });
  expect(await submit()).toEqual({ ok: false, reason: 'DOCUMENTS_MISSING' });
  await send(String(asked?.code), await store('compliance-documents', `${userId}/certificate.jpg`));
  expect(await submit()).toEqual({ ok: true });

  await decide(sandbox, 'approve_application', 'NURSE, NURSE');
  expect(await newestMessage(sandbox)).toMatchObject({ to: email });
  expect(await phone.call('my_onboarding_state')).toMatchObject({ pro_status: 'VERIFIED', approved: true });
  expect(statuses((await read()).documents)).toEqual(['ACCEPTED', 'ACCEPTED', 'ACCEPTED']);
  await decide(sandbox, 'expire_application', 'NURSE, NURSE');
  expect(await phone.call('my_onboarding_state')).toMatchObject({ approved: false });
  expect(await submit()).toEqual({ ok: true });

  // Whoever is to be paid reads that she has to send it again.
  await decide(sandbox, 'refuse_identity', email);
  const { beneficiaries } = await phone.call('my_kelapo_financials');
  expect(beneficiaries?.[0]?.documents).toContainEqual(
    expect.objectContaining({ side: 'FRONT', tuvela_status: 'CORRECTIONS_REQUIRED' }),
  );
});

test('an insurer has one organisation, a manager who signs, and strangers are kept out', async () => {
  const { phone, store } = await newAccount('INSURANCE');
  const application = {
    p_org: null,
    p_type: 'INSURANCE',
    p_legal_name: 'Assurances Bondeko',
    p_zone_code: 'CD-KN-GOM',
    p_address: null,
    p_phone: null,
    p_registration_number: null,
    p_details: {
      ownership: 'PRIVATE',
      authorization_number: '12',
      authorization_authority: 'ARCA',
      claims_contact: '1',
    },
  };
  await phone.call('accept_current_legal_documents');
  const { org_id: p_org, missing } = await phone.call('save_organization_application', application);
  expect(missing).toEqual(['manager']);
  expect((await phone.call('save_organization_application', application)).org_id).toBe(p_org);
  expect(await phone.call('my_onboarding_state')).toMatchObject({ org_id: p_org, org_status: 'PENDING' });

  const person = { middle_name: null, function_title: null, phone: null, email: null };
  const manager = { ...person, role: 'MANAGER', last_name: 'KALALA', first_name: 'Odette' };
  const contacts = { p_org, p_contacts: [manager] };
  await phone.call('save_organization_contacts', contacts);
  const submit = () => phone.call('submit_organization_application', { p_org });
  expect(await submit()).toEqual({ ok: false, reason: 'DOCUMENTS_MISSING' });

  const [application1] = (await phone.call('my_organization_applications')) ?? [];
  const send = async (code: string, p_expires_on: string | null) =>
    phone.call('submit_facility_license', {
      p_org_id: p_org,
      p_requirement_code: code,
      p_document_path: await store('compliance-documents', `${p_org}/${code}${p_expires_on}.jpg`),
      p_number: null,
      p_issuing_authority: null,
      p_expires_on,
    });
  for (const { code, has_expiry } of application1?.documents ?? []) {
    if (has_expiry) await expect(send(code, '2020-01-01')).rejects.toThrow('DOCUMENT_EXPIRED');
    await send(code, has_expiry ? '2099-01-01' : null);
  }
  expect(await submit()).toEqual({ ok: false, reason: 'SIGNATURE_REQUIRED' });
  const signature = { p_org, p_signatory_name: 'Kalala Odette', p_function: 'Gérant' };
  const stranger = newDevice(sandbox);
  await stranger.signIn('hospital@tuvela.test');
  await expect(stranger.call('sign_organization_application', signature)).rejects.toThrow('FORBIDDEN');
  await expect(stranger.call('save_organization_contacts', contacts)).rejects.toThrow('FORBIDDEN');
  await phone.call('sign_organization_application', signature);
  expect(await submit()).toEqual({ ok: true });
  await decide(sandbox, 'approve_application', 'Bondeko');
  expect(await phone.call('my_onboarding_state')).toMatchObject({ approved: true });
});
