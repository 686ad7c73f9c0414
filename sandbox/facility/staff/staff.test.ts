import { afterAll, beforeAll, expect, test } from 'vitest';
import type { StaffDeclarationFields } from '../../../contract/facility/staff';
import { seedUserId } from '../../account/seeds';
import { seedId } from '../../engine/seed_id';
import { type Sandbox, startSandbox } from '../../server';
import { type newDevice, signedInDevice } from '../../test_client';
import { seedHospitalId, seedWardId, wardPatientId } from '../../workspace/ward_seeds';
import { seedDeclarationId, seedInviteCode } from './seeds';

type Device = ReturnType<typeof newDevice>;

let sandbox: Sandbox;
let hospital: Device;
let nurse: Device;
const p_org = seedHospitalId;

beforeAll(async () => {
  sandbox = await startSandbox();
  [hospital, nurse] = await Promise.all([
    signedInDevice(sandbox, 'hospital'),
    signedInDevice(sandbox, 'solange'),
  ]);
});
afterAll(() => sandbox.close());

const solange: StaffDeclarationFields = {
  last_name: 'TSHIBOLA',
  middle_name: 'KANKU',
  first_name: 'Solange',
  phone: '+243820000062',
  email: '',
  specialty: '',
  professional_number: '',
  function_title: 'Infirmière',
  category_other: '',
  training_institution: '',
  training_program: '',
  training_objectives: '',
  category: 'NURSE',
  relation_type: 'EMPLOYEE',
  department_id: seedWardId,
  supervisor_user_id: null,
  starts_on: '2027-01-01',
  ends_on: null,
  birth_date: null,
};

const detailOf = (p_declaration: string, device = hospital) =>
  device.call('staff_declaration_detail', { p_declaration });

async function handIn(p_declaration: string): Promise<string[]> {
  const paths: string[] = [];
  for (const { requirement_id, code, document_id } of (await detailOf(p_declaration)).checklist ?? []) {
    const file_path = `${p_org}/${p_declaration}/${code}.pdf`;
    const body = new Blob(['%PDF-1.4'], { type: 'application/pdf' });
    const sent = await hospital.storage.from('staff-documents').upload(file_path, body);
    if (sent.error) throw sent.error;
    const p = {
      requirement_id,
      code,
      label: String(code),
      reference: '',
      issuer: '',
      issued_on: null,
      expires_on: null,
      file_path,
      replaces_id: document_id,
    };
    await hospital.call('add_staff_document', { p_declaration, p });
    paths.push(file_path);
  }
  return paths;
}

const wardsOf = async (device: Device) =>
  ((await device.call('my_workspace')).departments ?? []).map(({ department_id }) => department_id);

test('a ward opens to whoever is approved and has entered her code, and closes with every change', async () => {
  const { id: p_declaration } = await hospital.call('save_staff_declaration', {
    p_org,
    p_id: null,
    p: solange,
  });
  const submit = { p_declaration, p_exception_reason: null };
  const refused = await hospital.call('submit_staff_declaration', submit);
  expect(refused).toMatchObject({ ok: false, missing_fields: [] });
  expect(refused.missing_documents).toHaveLength(3);
  expect((await detailOf(p_declaration)).status).toBe('INCOMPLETE');
  const [path = '', ...others] = await handIn(p_declaration);
  expect((await hospital.call('submit_staff_declaration', submit)).ok).toBe(true);

  await expect(detailOf(p_declaration, nurse)).rejects.toThrow('FORBIDDEN');
  const code = (await detailOf(p_declaration)).invite_code ?? '';
  const claim = { p_code: code.toLowerCase().replace('-', ' ') };
  expect(await nurse.call('claim_staff_invitation', claim)).toEqual({ organization: 'Hôpital Elikya' });
  const midwife = await signedInDevice(sandbox, 'midwife');
  await expect(midwife.call('claim_staff_invitation', claim)).rejects.toThrow('INVITATION_INVALID');
  expect(await wardsOf(nurse)).toEqual([]);
  const decide = { p_declaration, p_decision: 'APPROVED', p_note: null } as const;
  await expect(nurse.call('decide_staff_declaration', decide)).rejects.toThrow('FORBIDDEN');
  await hospital.call('decide_staff_declaration', decide);
  expect(await wardsOf(nurse)).toEqual([seedWardId]);
  // Her papers haven't been looked at: she stands among those who wait for that until she leaves.
  const toVerify = async () => {
    const asked = { p_org, p_status: 'PENDING', p_category: null, p_query: null, p_training: null } as const;
    const rows = await hospital.call('staff_register', asked);
    const { documents } = await hospital.call('facility_dashboard', { p_org });
    return { isListed: rows.some(({ id }) => id === p_declaration), papers: documents?.staff_to_verify ?? 0 };
  };
  const waiting = await toVerify();
  expect(waiting.isListed).toBe(true);

  // She reads her own papers, and nobody else does.
  expect(await detailOf(p_declaration, nurse)).toMatchObject({ can_manage: false, invite_code: null });
  const link = (device: Device) => device.storage.from('staff-documents').createSignedUrl(path, 300);
  expect((await link(nurse)).error).toBeNull();
  expect((await link(midwife)).error).not.toBeNull();

  const board = () => nurse.call('department_board', { p_department: seedWardId });
  const p_patient = wardPatientId('Irène');
  const stay = (await board()).find(({ patient_id }) => patient_id === p_patient);
  const join = () => nurse.call('join_admission_care', { p_admission: stay?.admission_id ?? '' });
  const readRecord = () => nurse.call('handoff_prefill', { p_patient, p_hours: 12 });
  await join();
  await readRecord();
  const set = (p_status: 'SUSPENDED' | 'APPROVED' | 'ENDED') =>
    hospital.call('set_staff_status', { p_declaration, p_status, p_reason: 'Enquête interne' });
  await set('SUSPENDED');
  expect(await wardsOf(nurse)).toEqual([]);
  await expect(board()).rejects.toThrow('FORBIDDEN');
  await expect(readRecord()).rejects.toThrow('FORBIDDEN');
  await set('APPROVED');
  await join();
  await readRecord();

  const maternity = seedId(`department ${p_org} MATERNITY`);
  const p = {
    kind: 'TRANSFER',
    department_id: maternity,
    function_title: 'Cheffe',
    ends_on: '2030-01-01',
    note: '',
  } as const;
  const renew = (ends_on: string | null) =>
    hospital.call('move_staff', { p_declaration, p: { ...p, kind: 'RENEWAL', ends_on } });
  await renew('2030-01-01');
  await renew(null);
  await hospital.call('move_staff', { p_declaration, p });
  expect(await wardsOf(nurse)).toEqual([maternity]);
  await expect(readRecord()).rejects.toThrow('FORBIDDEN');
  expect(await detailOf(p_declaration)).toMatchObject({ function_title: 'Infirmière', ends_on: null });
  await set('ENDED');
  expect(await toVerify()).toEqual({ isListed: false, papers: waiting.papers - 1 - others.length });
  expect(await wardsOf(nurse)).toEqual([]);
  expect(await nurse.call('my_affiliations')).toEqual([]);
  expect(await nurse.call('my_staff_declarations')).toMatchObject([{ status: 'ENDED' }]);
});

test('the account with the same number is asked, and its answer decides', async () => {
  const odette = await signedInDevice(sandbox, 'odette');
  const p_declaration = seedDeclarationId('Odette');
  const { suggested_profile } = await detailOf(p_declaration);
  expect(suggested_profile?.name).toBe('Mabiala Nzola Odette');
  const link = (p_user: string) => hospital.call('link_staff_profile', { p_declaration, p_user });
  await expect(link(seedUserId('NURSE'))).rejects.toThrow('FORBIDDEN');
  await link(suggested_profile?.user_id ?? '');
  await hospital.call('decide_staff_declaration', { p_declaration, p_decision: 'APPROVED', p_note: null });
  expect(await wardsOf(odette)).toEqual([]);
  const answer = async (p_accept: boolean) => {
    const [asked] = await odette.call('my_affiliations');
    await odette.call('answer_affiliation', { p_affiliation: asked?.affiliation_id ?? '', p_accept });
  };
  await answer(false);
  const { data: told } = await hospital.rest
    .from('notifications')
    .select('title_key, payload')
    .eq('title_key', 'notifStaffDeclarationDecided');
  expect(told).toMatchObject([{ payload: { declaration_id: p_declaration } }]);
  expect(await detailOf(p_declaration)).toMatchObject({ linked_name: null, suggested_profile: {} });
  await link(suggested_profile?.user_id ?? '');
  await answer(true);
  expect(await wardsOf(odette)).toEqual([seedWardId]);
});

test('what is missing is named, an exception needs a reason, and a trainee gets no access', async () => {
  const trainee = { ...solange, category: 'TRAINEE', first_name: 'Aimée', department_id: null } as const;
  const { id: p_declaration } = await hospital.call('save_staff_declaration', {
    p_org,
    p_id: null,
    p: trainee,
  });
  const submit = (p_exception_reason: string | null) =>
    hospital.call('submit_staff_declaration', { p_declaration, p_exception_reason });
  expect((await submit(null)).missing_fields).toEqual([
    'department_id',
    'ends_on',
    'supervisor_user_id',
    'training_institution',
  ]);
  const supervisors = await hospital.call('facility_supervisors', { p_org });
  const p = {
    ...trainee,
    department_id: seedWardId,
    ends_on: '2027-01-02',
    training_institution: 'ISTM',
    supervisor_user_id: supervisors?.[0]?.user_id ?? null,
  };
  await hospital.call('save_staff_declaration', { p_org, p_id: p_declaration, p });
  expect((await submit('trop peu')).ok).toBe(false);
  expect((await submit('Diplôme encore à la faculté')).ok).toBe(true);
  await hospital.call('decide_staff_declaration', { p_declaration, p_decision: 'APPROVED', p_note: null });
  await nurse.call('claim_staff_invitation', { p_code: (await detailOf(p_declaration)).invite_code ?? '' });
  expect(await wardsOf(nurse)).toEqual([]);
  expect((await hospital.call('facility_supervisors', { p_org }))?.length).toBe(supervisors?.length);
});

test('one person is found twice, and colleagues go on as before', async () => {
  const clarisse = await signedInDevice(sandbox, 'clarisse');
  expect(await wardsOf(clarisse)).toEqual([seedWardId]);
  expect(await clarisse.call('my_staff_declarations')).toHaveLength(2);
  const { duplicates } = await detailOf(seedDeclarationId('Clarisse again'));
  expect(duplicates).toMatchObject([{ name: 'KABONGO MUTOMBO Clarisse', reason: 'SAME_ACCOUNT' }]);
  await expect(clarisse.call('claim_staff_invitation', { p_code: seedInviteCode })).rejects.toThrow(
    'ALREADY_LINKED',
  );
});

test('whoever leaves has left, also when she worked there before anybody declared her', async () => {
  const colleague = await signedInDevice(sandbox, 'nurse');
  expect(await wardsOf(colleague)).toEqual([seedWardId]);
  const p = { ...solange, category: 'ADMIN', professional_number: 'ONI-20917' } as const;
  const { id: p_declaration } = await hospital.call('save_staff_declaration', { p_org, p_id: null, p });
  await hospital.call('set_staff_status', { p_declaration, p_status: 'ENDED', p_reason: 'Partie à Goma' });
  expect(await wardsOf(colleague)).toEqual([]);
  expect(await colleague.call('my_staff_declarations')).toMatchObject([{ status: 'ENDED' }]);
});
