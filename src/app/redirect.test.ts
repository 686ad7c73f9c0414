import { expect, test } from 'vitest';
import { OnboardingState } from '../core/account/onboarding';
import { type Onboarding, routerRedirect } from './redirect';

const known = (answer: object): Onboarding => ({ is: 'known', state: new OnboardingState(answer) });
const loading: Onboarding = { is: 'loading' };

const verified = known({ patient_id: 'p', identity_status: 'VERIFIED' });
const unverified = known({ patient_id: 'p', identity_status: 'SUBMITTED' });
const newPatient = known({});
const newDoctor = known({ account_kind: 'DOCTOR', org_id: 'o' });
const pendingDoctor = known({ account_kind: 'DOCTOR', pro_status: 'SUBMITTED', approved: 'true' });
const doctor = known({ account_kind: 'DOCTOR', pro_status: 'VERIFIED', approved: true });
const hospital = known({ account_kind: 'HOSPITAL', pro_status: 'VERIFIED', approved: true });

test.each([
  ['registering', loading, '/records', '/loading'],
  ['registering', loading, '/loading', null],
  ['registering', loading, '/emergency', null],
  ['signedOut', loading, '/records', '/welcome'],
  ['signedOut', loading, '/sign-up/form', null],
  ['signedOut', loading, '/legal', null],
  ['signedOut', loading, '/forgot-password', null],
  ['signedOut', loading, '/new-password', '/welcome'],
  ['conflict', loading, '/sign-in', '/session-conflict'],
  ['active', loading, '/records', '/loading'],
  ['active', loading, '/emergency', null],
  ['active', { is: 'failed', error: { kind: 'generic', sentence: '' } }, '/records', null],
  ['active', verified, '/loading', '/'],
  ['active', verified, '/onboarding/profile', '/'],
  ['active', verified, '/forgot-password', '/'],
  ['active', verified, '/register-finish', null],
  ['active', verified, '/records', null],
  ['active', unverified, '/', '/identity'],
  ['active', unverified, '/records/timeline', null],
  ['active', newPatient, '/records', '/onboarding/profile'],
  ['active', newPatient, '/claim-record', null],
  ['active', newPatient, '/call/abc', null],
  ['active', newPatient, '/call', '/onboarding/profile'],
  ['active', newDoctor, '/application', '/register-finish'],
  ['active', pendingDoctor, '/', '/application'],
  ['active', pendingDoctor, '/payments/kelapo', null],
  ['active', doctor, '/register-finish', '/'],
  ['active', doctor, '/onboarding/profile', null],
  ['active', doctor, '/sign-up/form', '/'],
  ['active', hospital, '/', '/register-finish'],
] as const)('%s, %o: %s leads to %s', (phase, onboarding, path, target) => {
  expect(routerRedirect(path, phase, onboarding)).toBe(target);
});

test('an answer with a field of another kind is unusable, an unknown status counts as none', () => {
  expect(() => new OnboardingState({ org_status: 7 })).toThrow(TypeError);
  expect(new OnboardingState({ identity_status: 'constructor' }).identityStatus).toBe('notSubmitted');
});
