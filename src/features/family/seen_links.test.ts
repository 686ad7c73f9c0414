import { expect, test, vi } from 'vitest';
import type { RepresentedPatient } from '../../../contract/family';
import { currentHolders } from '../../core/account/holders';
import { rememberAnswer, rememberRequest, seenLinksProvider } from './seen_links';

vi.mock('../../core/backend/stored_session', async (original) => ({
  ...(await original<object>()),
  signedInUserId: () => 'anna',
}));

const child = (patient_id: string, status: string) => ({ patient_id, status }) as RepresentedPatient;

test.each([
  ['the last answer', [child('esther', 'VERIFIED')], false],
  ['one of two', [child('esther', 'VERIFIED'), child('ruth', 'VERIFIED')], true],
  ['one before another check has ended', [child('esther', 'VERIFIED'), child('ruth', 'PENDING')], true],
  ['one in a copy that may lack her latest request', null, true],
])('whether the home page goes on asking once she has read %s', async (_what, family, isAwaiting) => {
  await rememberRequest([]);
  await rememberAnswer('esther', family);
  expect(currentHolders().getQueryData(seenLinksProvider.queryKey)).toMatchObject({ isAwaiting });
});
