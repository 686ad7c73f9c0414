import { expect, test } from 'vitest';
import { plannedInstant } from './planned_instant';

test('a chosen day begins at eight here, and without one it is the same time tomorrow', () => {
  const openedAt = new Date('2026-03-01T14:20:05.000Z');
  expect(plannedInstant(null, openedAt)).toBe('2026-03-02T14:20:05.000Z');
  expect(plannedInstant('2026-03-09', openedAt)).toBe(new Date(2026, 2, 9, 8).toISOString());
});
