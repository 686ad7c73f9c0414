import { expect, test } from 'vitest';
import { joinForms } from './join_forms';

const before = { name: 'Ngoy', phone: '081', docs: { ID: { path: 'a' } }, days: ['MON'] };

test.each([
  ['nothing happened elsewhere', { ...before, name: 'Kavira' }, before, { ...before, name: 'Kavira' }],
  [
    'each tab has changed another answer',
    { ...before, name: 'Kavira' },
    { ...before, phone: '099' },
    { ...before, name: 'Kavira', phone: '099' },
  ],
  ['the tab has taken an answer away', { name: 'Ngoy' }, { ...before, phone: '099' }, { name: 'Ngoy' }],
  [
    'the other tab has taken one away',
    { ...before, days: ['TUE'] },
    { name: 'Ngoy' },
    { name: 'Ngoy', days: ['TUE'] },
  ],
  [
    'each has photographed another document',
    { ...before, docs: { ...before.docs, TAX: { path: 'b' } } },
    { ...before, docs: { ID: { path: 'c' } } },
    { ...before, docs: { ID: { path: 'c' }, TAX: { path: 'b' } } },
  ],
])('%s', (_case, changed, kept, joined) => {
  expect(joinForms(before, changed, kept)).toStrictEqual(joined);
});
