import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Sandbox, startSandbox } from '../server';
import { signedInDevice } from '../test_client';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox();
});
afterAll(() => sandbox.close());

const signedIn = (account: string) => signedInDevice(sandbox, account);

test('whoever works somewhere is declared by one side and confirmed by the other alone', async () => {
  const [hospital, midwife, nurse] = await Promise.all(['hospital', 'midwife', 'nurse'].map(signedIn));
  if (!hospital || !midwife || !nurse) throw new Error('Three devices are needed');
  const p_org = (await hospital.call('my_organization_applications'))?.[0]?.org_id ?? '';
  const position = { p_org, p_service: 'Maternité', p_function: null };
  const declare = (p_license_number: string) =>
    hospital.call('declare_staff', { ...position, p_license_number, p_profession: 'MIDWIFE' });

  expect(await declare('')).toEqual({ ok: false, reason: 'PROFESSIONAL_NOT_FOUND' });
  expect(await declare(' sf-kc-0356')).toEqual({ ok: true });
  expect(await declare('SF-KC-0356')).toEqual({ ok: false, reason: 'ALREADY_LINKED' });

  const asked = (await midwife.call('my_affiliations')).find(({ status }) => status === 'PENDING');
  expect(asked).toMatchObject({ service: 'Maternité', initiated_by: 'ORGANIZATION' });
  const answer = { p_affiliation: String(asked?.affiliation_id), p_accept: true };
  await expect(hospital.call('answer_affiliation', answer)).rejects.toThrow('FORBIDDEN');
  await expect(nurse.call('org_staff', { p_org })).rejects.toThrow('FORBIDDEN');
  await midwife.call('answer_affiliation', answer);
  await midwife.call('answer_affiliation', answer);
  const staff = await hospital.call('org_staff', { p_org });
  expect(staff.find(({ license_number }) => license_number === 'SF-KC-0356')?.status).toBe('CONFIRMED');
});

test('whoever manages a facility without an account of its own hears who says that she works there', async () => {
  const [doctor, manager] = await Promise.all(['florence', 'midwife'].map(signedIn));
  if (!doctor || !manager) throw new Error('Two devices are needed');
  const [centre] = (await manager.call('my_managed_facilities')) ?? [];
  const p_org = centre?.id ?? '';
  await doctor.call('declare_affiliation', { p_org, p_service: null, p_function: null });
  const { data } = await manager.rest.from('notifications').select('title_key, payload');
  expect(data).toContainEqual({ title_key: 'notifAffiliationRequest', payload: { org_id: p_org } });
});

test('a professional asks a facility that she has found, and may be declined', async () => {
  const [ambulance, doctor, patient] = await Promise.all(['ambulance', 'doctor', 'patient'].map(signedIn));
  if (!ambulance || !doctor || !patient) throw new Error('Three devices are needed');
  const [found] = await doctor.call('search_organizations', { p_query: 'nguvu' });
  const request = { p_org: String(found?.org_id), p_service: null, p_function: 'Médecin régulateur' };
  expect(await patient.call('declare_affiliation', request)).toMatchObject({
    reason: 'APPLICATION_NOT_STARTED',
  });
  expect(await doctor.call('declare_affiliation', request)).toEqual({ ok: true });
  const staff = () => ambulance.call('org_staff', { p_org: request.p_org });
  const asked = (await staff()).find(({ status }) => status === 'PENDING');
  expect(asked).toMatchObject({ function_title: 'Médecin régulateur', initiated_by: 'PROFESSIONAL' });
  await ambulance.call('answer_affiliation', {
    p_affiliation: String(asked?.affiliation_id),
    p_accept: false,
  });
  expect((await staff()).map(({ function_title }) => function_title)).not.toContain('Médecin régulateur');

  const answers = async () =>
    (await doctor.call('my_affiliations'))
      .filter(({ function_title }) => function_title === 'Médecin régulateur')
      .map(({ status }) => status);
  expect(await answers()).toEqual(['DECLINED']);
  const { data } = await doctor.rest.from('notifications').select('title_key').eq('category', 'AFFILIATION');
  expect(data).toEqual([{ title_key: 'notifMyStaffDeclarationDecided' }]);
  expect(await doctor.call('declare_affiliation', request)).toEqual({ ok: true });
  expect(await answers()).toEqual(['PENDING']);
});
