import { expect, test } from 'vitest';
import { isChecklistExempt, knownReliabilityItems, missingReliabilityItems } from './reliability_items';

test.each([
  { setup: null, missing: [] },
  { setup: {}, missing: [] },
  { setup: { notifications: true, battery: false }, missing: ['background'] },
  {
    setup: { backgroundAllowed: false, camera: false, microphone: true },
    missing: ['background', 'micCamera'],
  },
  { setup: { manufacturer: 'xiaomi redmi note' }, missing: ['autostart'] },
  {
    setup: { manufacturer: 'samsung', location: false, notifications: false },
    missing: ['notifications', 'location'],
  },
])('$setup lacks $missing', ({ setup, missing }) => {
  expect(missingReliabilityItems(setup, false)).toEqual(missing);
});

test('only what the phone has answered is called on or off', () => {
  expect(knownReliabilityItems({ manufacturer: 'samsung', notifications: true, camera: false })).toEqual([
    'notifications',
    'micCamera',
  ]);
});

test('a confirmed auto-start is no longer missing', () => {
  expect(missingReliabilityItems({ manufacturer: 'tecno' }, true)).toEqual([]);
});

test.each([
  ['/call/7', true],
  ['/emergency?category=MEDICAL', true],
  ['/legal', true],
  ['/', false],
  ['/profile/legal', false],
])('%s is exempt: %s', (location, isExempt) => {
  expect(isChecklistExempt(location)).toBe(isExempt);
});
