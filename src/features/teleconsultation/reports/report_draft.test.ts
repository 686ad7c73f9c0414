import { expect, test } from 'vitest';
import { writtenElsewhere } from './report_draft';

test.each([
  ['what nobody has changed elsewhere stays as it is typed', 'Toux', 'Toux sèche', 'Toux', undefined],
  ['what was written elsewhere comes into a section that was left alone', 'Toux', 'Toux', 'Asthme', 'Asthme'],
  ['both stand below each other where both have written', 'Toux', 'Grippe', 'Asthme', 'Grippe\nAsthme'],
  ['a section that was emptied elsewhere takes no words away', 'Toux', 'Toux sèche', '', 'Toux sèche'],
])('%s', (_case, opened, typed, now, expected) => {
  const at = (diagnostic: string) => ({ diagnostic });
  expect(writtenElsewhere([at(opened)], at(typed), at(now)).diagnostic).toBe(expected);
});
