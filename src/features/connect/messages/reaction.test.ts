import { expect, test } from 'vitest';
import { reactionText } from './reaction';

test('a reaction says whose words it answers where that is known', () => {
  expect(reactionText('👍', { body: 'Two spoons' }, 'Ada')).toBe('👍 Ada : « Two spoons »');
  expect(reactionText('👍', { body: 'Two spoons' })).toBe('👍 « Two spoons »');
});
