import { describe, expect, test } from 'vitest';
import type { FormItem } from './form_item';
import { createFormMap } from './form_map';
import { checkForm, problemsIn } from './form_problems';
import { keptText, shownText } from './text_answer';

const items: FormItem[] = [
  { kind: 'text', name: 'legal_name', label: 'Name', required: true },
  { kind: 'phone', name: 'phone', label: 'Phone' },
  {
    kind: 'text',
    name: 'signature',
    label: 'Signature',
    check: (text, { legal_name }) => (text === legal_name ? null : 'Differs'),
  },
  {
    kind: 'section',
    icon: null,
    title: 'Manager',
    part: 'manager',
    when: ({ org_type }) => org_type === 'HOSPITAL',
    items: [{ kind: 'capitals', name: 'last_name', label: 'Last name', required: true }],
  },
  {
    kind: 'date',
    name: 'expires',
    label: 'Expiry',
    range: () => ({ first: '2027-01-01', last: '2047-01-01' }),
  },
  { kind: 'whole', name: 'children', label: 'Children' },
  { kind: 'consent', name: 'certified', label: 'I certify', required: true },
];
const complete = { legal_name: 'Elikya', certified: true };

describe('what a form still lacks', () => {
  test.each<[string, object, string[]]>([
    ['nothing', complete, []],
    [
      'a required text that is blank, and a box that holds a text',
      { legal_name: ' ', certified: 'true' },
      ['legal_name', 'certified'],
    ],
    ['a telephone number of another country', { ...complete, phone: '+33123456789' }, ['phone']],
    ['an answer that disagrees with another one', { ...complete, signature: 'Bomoyi' }, ['signature']],
    [
      'what is only asked of some, where it is kept',
      { ...complete, org_type: 'HOSPITAL' },
      ['manager.last_name'],
    ],
    ['a date that was only begun', { ...complete, expires: '2027-03-' }, ['expires']],
    ['a number that is none', { ...complete, children: '3,2' }, ['children']],
    ['a day before the first one', { ...complete, expires: '2026-12-31T00:00:00.000' }, ['expires']],
  ])('%s', (_name, values, expected) => {
    expect(Object.keys(problemsIn(items, { ...values }))).toEqual(expected);
  });
});

test('what has changed since the check counts as mended, and nothing else', () => {
  const form = createFormMap({ org_type: 'HOSPITAL', manager: { phone: '+243810000001' } });
  expect(checkForm(form, items)).toBe(false);
  form.change({ last_name: 'MBUYI' }, ['manager']);
  expect(Object.keys(form.state.getState().problems)).toEqual(['legal_name', 'certified']);
  expect(form.values().manager).toEqual({ phone: '+243810000001', last_name: 'MBUYI' });
  form.change(complete);
  expect(checkForm(form, items)).toBe(true);
});

test.each([
  ['phone', '0812 345 678', '+243812345678', '812345678'],
  ['phone', ' 0812 ', '0812', '812'],
  ['capitals', ' mbuyi  wa kalonji ', 'MBUYI WA KALONJI', 'MBUYI WA KALONJI'],
  ['names', 'jean-paul', 'Jean-Paul', 'Jean-Paul'],
  ['text', ' 12,  avenue ', '12,  avenue', '12,  avenue'],
] as const)('a text of the kind %s is kept tidy: %j', (kind, typed, kept, shown) => {
  expect(keptText(kind, typed)).toBe(kept);
  expect(shownText(kind, kept)).toBe(shown);
});
