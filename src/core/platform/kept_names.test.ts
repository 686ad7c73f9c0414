import { expect, test } from 'vitest';
import { keptNames, namesWithRule } from './kept_names';

test('what somebody has begun here, and nobody else has, is there again after a sign-out', () => {
  const begun = Object.keys(keptNames).filter((name) => /draft|unfinished|unsaved/.test(name));
  expect(begun.length).toBeGreaterThan(5);
  expect(namesWithRule('unfinished')).toEqual(expect.arrayContaining(begun));
});
