import { expect, test } from 'vitest';
import { given, readAnswers } from './answers';
import type { Questions } from './form_item';

const basics = [
  {
    kind: 'select',
    name: 'result',
    label: 'Result',
    options: { NEGATIVE: 'No', POSITIVE: 'Yes' },
    assumed: 'NEGATIVE',
  },
] as const satisfies Questions;

const isPositive = given(basics, ({ result }) => result === 'POSITIVE');

const questions = [
  ...basics,
  { kind: 'text', name: 'companion', label: 'Companion' },
  { kind: 'password', name: 'password', label: 'Password' },
  { kind: 'row', items: [{ kind: 'decimal', name: 'weight', label: 'Weight' }] },
  {
    kind: 'section',
    icon: null,
    title: 'Manager',
    part: 'manager',
    items: [{ kind: 'text', name: 'last_name', label: 'Last name' }],
  },
  { kind: 'date', name: 'since', label: 'Since', required: true, when: isPositive },
  { kind: 'text', name: 'place', label: 'Hospital', when: isPositive },
  { kind: 'text', name: 'place', label: 'Home', when: (values) => !isPositive(values) },
  { kind: 'text', name: 'lot', label: 'Lot', when: isPositive, lasts: true },
] as const satisfies Questions;

test('answers have the type of their question, and what is not asked for has none', () => {
  const typed = {
    companion: ' Alain ',
    password: ' a ',
    weight: '3,5',
    since: '2027-01-31',
    place: 'Kasa',
    lot: 'A1',
  };
  const answers = readAnswers(questions, { ...typed, result: 'GONE', manager: { last_name: 'Mbuyi' } });
  expect(answers).toEqual({
    result: 'NEGATIVE',
    companion: 'Alain',
    password: ' a ',
    weight: 3.5,
    manager: { last_name: 'Mbuyi' },
    since: null,
    place: 'Kasa',
    lot: 'A1',
  });
  expect(readAnswers(questions, { ...typed, result: 'POSITIVE' }).since).toBe('2027-01-31');

  const weight: number | null = answers.weight;
  const result: 'NEGATIVE' | 'POSITIVE' = answers.result;
  expect([weight, result, answers.manager.last_name]).toEqual([3.5, 'NEGATIVE', 'Mbuyi']);
  // @ts-expect-error No question has this name.
  expect(answers.compagnon).toBeUndefined();
  // @ts-expect-error It isn't always asked for.
  const since: string = answers.since;
  expect(since).toBeNull();
  // @ts-expect-error A condition is checked too.
  expect(given(basics, ({ outcome }) => outcome)({})).toBeUndefined();
});
