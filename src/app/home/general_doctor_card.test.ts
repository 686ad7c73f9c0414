import { expect, test } from 'vitest';
import { enterCall } from '../../core/platform/current_call';
import { opensByItself } from './general_doctor_card';

test('the choice of a general doctor opens once, and waits for the end of a call', () => {
  const leave = enterCall('call');
  expect(opensByItself()).toBe(false);
  leave();
  expect(opensByItself()).toBe(true);
  expect(opensByItself()).toBe(false);
});
