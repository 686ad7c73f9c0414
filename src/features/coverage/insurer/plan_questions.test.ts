import { expect, test } from 'vitest';
import { readAnswers } from '../../../core/form/answers';
import { problemsIn } from '../../../core/form/form_problems';
import { planIn } from './plan_editor_sheet';
import { planQuestions } from './plan_questions';

const plan = { name: 'Famille', premium: '12,5', IMAGING_included: true, IMAGING_percent: '80' };

test.each([
  [{}, []],
  [{ name: 'F' }, ['coverage']],
  [{ premium: '0' }, ['coverage']],
  [{ premium: '1.250' }, ['premium']],
  [{ IMAGING_included: false, IMAGING_percent: '300' }, ['coverage']],
  [{ IMAGING_percent: '101' }, ['IMAGING_percent']],
  [{ IMAGING_percent: '-1' }, ['IMAGING_percent']],
  [{ IMAGING_percent: '' }, []],
  [{ waiting: '-3', dependants: 'deux' }, ['waiting', 'dependants']],
])('with %j these are named: %j', (changed, named) => {
  expect(Object.keys(problemsIn(planQuestions, { ...plan, ...changed }))).toEqual(named);
});

test('a plan is sent in cents, with what is ticked alone', () => {
  const answers = readAnswers(planQuestions, {
    ...plan,
    premium: '19,99',
    IMAGING_percent: '62,5',
    IMAGING_preauthorization: true,
    LAB_percent: '40',
    EMERGENCY_included: true,
    EMERGENCY_percent: '',
  });
  expect(planIn('org', answers)).toEqual({
    p_org: 'org',
    p_name: 'Famille',
    p_description: '',
    p_premium_minor: 1999,
    p_currency: 'USD',
    p_period: 'MONTHLY',
    p_waiting_days: 0,
    p_max_dependants: 0,
    p_payment_terms: '',
    p_coverage: [
      { category: 'IMAGING', percent: 62.5, preauthorization: true },
      { category: 'EMERGENCY', percent: 0, preauthorization: false },
    ],
  });
});
