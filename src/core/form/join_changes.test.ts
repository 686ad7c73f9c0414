import { expect, test } from 'vitest';
import { joinChanges } from './join_changes';

test('two people who change different fields both keep theirs, and a clash is named', () => {
  const opened = { phone: '1', email: 'a', city: 'Goma' };
  const typed = { phone: '2', email: 'a', city: 'Beni' };
  expect(joinChanges(opened, typed, { phone: '1', email: 'b', city: 'Beni' })).toEqual({
    joined: { phone: '2', email: 'b', city: 'Beni' },
    clashing: [],
  });
  expect(joinChanges(opened, typed, { ...opened, phone: '3' }).clashing).toEqual(['phone']);
});
