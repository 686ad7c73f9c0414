import { afterEach, expect, test, vi } from 'vitest';
import { addReceived, isAnswered, takenAt } from './checked_readings';
import type { ParsedDeviceReading } from './gatt_payload';

afterEach(() => void vi.useRealTimers());

const received = '2027-01-05T18:00:00.000Z';

test.each([
  ['whose device has no clock', null, true, received],
  ['with a time of its own', '2027-01-05T17:58:00Z', true, '2027-01-05T17:58:00.000Z'],
  ['from a clock that is a little ahead', '2027-01-05T18:03:00Z', true, received],
  ['from a clock that has fallen back', '2021-01-01T00:00:00Z', false, '2021-01-01T00:00:00.000Z'],
])(
  'a reading %s keeps its time although it is looked at only the next day',
  (_case, measuredAt, sure, at) => {
    vi.useFakeTimers({ now: new Date(received) });
    const reading: ParsedDeviceReading = {
      type: 'BODY_TEMPERATURE',
      value: 39.8,
      secondaryValue: null,
      unit: '°C',
      measuredAt,
      quality: 'UNKNOWN',
      qualityReason: null,
    };
    const [checked] = addReceived([], [reading], ['BODY_TEMPERATURE']);
    vi.setSystemTime(new Date('2027-01-06T07:00:00Z'));
    if (!checked) throw new Error('The reading has not been received');
    expect(isAnswered(checked)).toBe(sure);
    expect(takenAt(checked)?.toISOString() ?? checked.arrival.measured_at).toBe(at);
  },
);
