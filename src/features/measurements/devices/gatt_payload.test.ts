import { expect, test } from 'vitest';
import { decodeGattPayload } from './gatt_payload';

const decode = (characteristic: number, hex: string) => {
  const bytes = Uint8Array.from(hex.split(' ').map((byte) => Number.parseInt(byte, 16)));
  return decodeGattPayload(characteristic, new DataView(bytes.buffer));
};

const [weight, oximeter, pulse, pressure, temperature, glucose] = [
  0x2a9d, 0x2a5e, 0x2a37, 0x2a35, 0x2a1c, 0x2a18,
];

test.each([
  [
    'a pressure with a pulse that is irregular',
    pressure,
    '14 78 00 50 00 5D 00 48 00 04 00',
    '120/80 mmHg GOOD IRREGULAR_PULSE, 72 bpm GOOD IRREGULAR_PULSE',
  ],
  [
    'one of somebody who has moved',
    pressure,
    '14 78 00 50 00 5D 00 48 00 05 00',
    '120/80 mmHg QUESTIONABLE BODY_MOVEMENT,IRREGULAR_PULSE, 72 bpm QUESTIONABLE BODY_MOVEMENT,IRREGULAR_PULSE',
  ],
  ['one in kilopascals', pressure, '01 A0 F0 6B F0 7D F0', '120/80 mmHg UNKNOWN'],
  ['one without its pulse', pressure, '04 78 00 50 00 5D 00 FF 07', '120/80 mmHg UNKNOWN'],
  ['kilograms', weight, '00 B0 36', '70 kg UNKNOWN'],
  ['pounds', weight, '01 48 3C', '70 kg UNKNOWN'],
  ['Fahrenheit', temperature, '01 DA 03 00 FF', '37 °C UNKNOWN'],
  ['Celsius', temperature, '00 6E 01 00 FF', '36.6 °C UNKNOWN'],
  [
    'glucose by weight',
    glucose,
    '02 01 00 E8 07 03 1F 01 1E 00 5F B0 11',
    '95 mg/dL UNKNOWN 2024-03-31T01:30:00',
  ],
  [
    'glucose in moles, with an offset',
    glucose,
    '07 01 00 E8 07 03 1F 01 1E 00 5A 00 35 C0 11',
    '5.3 mmol/L UNKNOWN 2024-03-31T03:00:00',
  ],
  ['the fluid that tests a meter', glucose, '02 01 00 E8 07 03 1F 01 1E 00 5F B0 1A', ''],
  ['a day that does not exist', glucose, '02 01 00 E8 07 02 1F 01 1E 00 5F B0 11', '95 mg/dL UNKNOWN'],
  [
    'an oximeter that is not sure',
    oximeter,
    '02 61 00 48 00 00 40',
    '97 % QUESTIONABLE QUESTIONABLE_MEASUREMENT, 72 bpm QUESTIONABLE QUESTIONABLE_MEASUREMENT',
  ],
  ['one that has failed', oximeter, '02 61 00 FF 07 00 80', '97 % INVALID INVALID_MEASUREMENT'],
  [
    'one that is sure, after a date without a year',
    oximeter,
    '03 61 00 FF 07 00 00 01 01 00 00 00 80 00',
    '97 % GOOD VALIDATED_DATA',
  ],
  ['a strap that touches nothing', pulse, '04 48', '72 bpm QUESTIONABLE NO_SENSOR_CONTACT'],
  ['a strap that cannot tell', pulse, '01 48 00', '72 bpm UNKNOWN'],
])('%s', (_what, characteristic, hex, text) => {
  const readings = decode(characteristic, hex).map(
    ({ value, secondaryValue, unit, quality, qualityReason, measuredAt }) =>
      [
        [value, secondaryValue].filter((number) => number !== null).join('/'),
        unit,
        quality,
        qualityReason,
        measuredAt,
      ]
        .filter(Boolean)
        .join(' '),
  );
  expect(readings.join(', ')).toBe(text);
});

test.each([
  [weight, '00 FF FF', 'VALUE_NOT_AVAILABLE:weight'],
  [pressure, '00 FF 07 50 00 5D 00', 'VALUE_NOT_AVAILABLE:systolic'],
  [pressure, '02 78 00 50 00 5D 00', 'TRUNCATED_PAYLOAD'],
  [glucose, '00 01 00 E8 07 03 1F 01 1E 00', 'NO_CONCENTRATION_FIELD'],
  [0x2a52, '00', 'UNSUPPORTED_CHARACTERISTIC'],
])('%i: %s is no reading', (characteristic, hex, message) => {
  expect(() => decode(characteristic, hex)).toThrow(message);
});
