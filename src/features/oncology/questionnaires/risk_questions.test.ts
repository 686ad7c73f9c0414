import { expect, test } from 'vitest';
import type { RiskQuestion } from '../../../../contract/oncology/content';
import { isComplete, riskAnswersOf } from './risk_questions';

const questions: RiskQuestion[] = [
  { id: 'lump', type: 'YES_NO', text: '', options: null },
  { id: 'age', type: 'SINGLE', text: '', options: ['40', '30'] },
  { id: 'signs', type: 'MULTI', text: '', options: ['A', 'B', 'C'] },
];
const asking = (...asked: RiskQuestion[]) => ({
  details: { starts_on: null, ends_on: null, place: null, questions: asked },
});

test('answers go out in their own words, several in the order of choosing', () => {
  const answers = { 'answer lump': 'no', 'answer age': 'choice 1', 'answer signs': ['choice 1', 'choice 0'] };
  expect(riskAnswersOf(asking(...questions), answers)).toEqual({ lump: 'no', age: '30', signs: ['B', 'A'] });
});

test('only single answers have to be given', () => {
  const [lump, , signs] = questions as [RiskQuestion, RiskQuestion, RiskQuestion];
  expect(isComplete(asking(signs), {})).toBe(true);
  expect(riskAnswersOf(asking(signs), {})).toEqual({ signs: [] });
  expect(isComplete(asking(lump, signs), {})).toBe(false);
  expect(isComplete({ details: null }, {})).toBe(true);
});
