import { expect, test } from 'vitest';
import { parsePlatformStatus } from './platform_status';

test('only a real announcement is one, and a time that cannot be read is left out', () => {
  const announced = parsePlatformStatus({
    maintenance: true,
    message_fr: 'Mise à jour',
    until: '2027-01-31T10:00:00Z',
  });
  expect(announced).toMatchObject({ maintenance: true, messageFr: 'Mise à jour', messageEn: null });
  expect(announced.until?.toISOString()).toBe('2027-01-31T10:00:00.000Z');
  expect(parsePlatformStatus({ maintenance: 'true', until: 'soon' })).toMatchObject({
    maintenance: false,
    until: null,
  });
  expect(() => parsePlatformStatus({ maintenance: true, message_fr: 3 })).toThrow();
  expect(() => parsePlatformStatus(null)).toThrow();
});
