import { expect, test } from 'vitest';
import { compareTexts } from './proposed_texts';

test('a proposal fills in what is empty, and takes nobody’s words away', () => {
  const written = {
    state: '',
    vitals: '',
    care_done: 'Pansement',
    meds_given: '',
    incidents: 'Chute',
    todo: '• Peser',
  };
  const found = {
    vitals: '• 08:05 Pouls 72',
    care_done: '',
    meds_given: '',
    incidents: '• Vomi',
    todo: '• Peser',
  };
  expect(compareTexts(written, found)).toEqual({
    added: { vitals: '• 08:05 Pouls 72' },
    replaced: { incidents: '• Vomi' },
  });
});
