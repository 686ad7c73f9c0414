import { expect, test } from 'vitest';
import { type AiOutput, parseAiOutput } from './ai_output';
import { parseAssistantRequest, readAnswer } from './assistant';

test.each([
  ['waits', { status: 'PROCESSING', ai_outputs: [] }, 'pending'],
  ['was refused', { status: 'REFUSED', refusal_reason: 'ANY' }, 'refused'],
  ['has no output', { status: 'COMPLETED', ai_outputs: [] }, 'failed'],
  ['has one output instead of a list', { status: 'COMPLETED', ai_outputs: { content: {} } }, 'answered'],
  ['has a field of another kind', { status: 'COMPLETED', ai_outputs: [{ explanation: 7 }] }, 'unreadable'],
])('a question that %s', (_name, row, state) => {
  expect(parseAssistantRequest({ id: '1', user_input: 'Toux', ...row })).toMatchObject({
    question: 'Toux',
    state,
  });
});

const read = (content: unknown, more: Partial<AiOutput> = {}) =>
  readAnswer({ ...parseAiOutput({ content, explanation: 'Parce que.' }), ...more });

test('an answer without a text shows the symptoms, and without those how it was reached', () => {
  const symptoms = [{ days: 3, since: null, symptom: 'Toux' }, 'Fièvre'];
  expect(read({ answer: ' ', structured_symptoms: symptoms })).toMatchObject({
    text: '',
    symptoms: ['Toux — 3', 'Fièvre'],
  });
  expect(read('no map')).toMatchObject({ text: 'Parce que.', symptoms: [], questions: [] });
});

test('possible signs of an emergency leave no room for a milder orientation', () => {
  const content = { answer: 'Reposez-vous.', orientation: 'SELF_CARE_ADVICE' };
  expect(read(content).orientation).toEqual(['Conseils à suivre chez vous', 'Self-care advice']);
  expect(read(content, { isUrgent: true })).toMatchObject({ isEmergency: true, orientation: null });
  expect(read({ orientation: 'EMERGENCY' }).isEmergency).toBe(true);
  expect(read({ orientation: 'constructor' }).orientation).toBeNull();
});
