import { expect, test } from 'vitest';
import { splitCommaList } from './comma_list';

test('what is written in one field is told apart by commas, whatever else was typed between them', () => {
  expect(splitCommaList(' A, ,B ,, C')).toEqual(['A', 'B', 'C']);
  expect(splitCommaList('  ')).toEqual([]);
});
