import { expect, test } from 'vitest';
import { pickIn } from '../../../core/text/language';
import { senderLabels } from './sender_names';

test.each([
  // The other parent never passes for the doctor, also before the names have come.
  [['dad', 'doctor'], { doctor: 'Ada' }, ['Someone else', 'Ada']],
  [['dad', 'doctor'], { doctor: '' }, ['Someone else', 'Doctor']],
  [['dad', 'mum'], {}, ['Someone else 1', 'Someone else 2']],
  [['dad'], undefined, ['Someone else']],
])('%j with the names %j', (ids, names, labels) => {
  expect(Object.values(senderLabels(pickIn('en'), ids, names))).toEqual(labels);
});
