import type { MeasurementItem } from '../../../../contract/measurements/readings';
import { GattDecodeError } from '../../../core/errors/gatt_decode_error';

/** One reading of a measuring device, before anybody has checked it. */
export interface ParsedDeviceReading {
  type: 'BLOOD_PRESSURE' | 'BODY_TEMPERATURE' | 'BODY_WEIGHT' | 'SPO2' | 'HEART_RATE' | 'BLOOD_GLUCOSE';
  value: number;
  /** The diastolic pressure. */
  secondaryValue: number | null;
  unit: string;
  /** By the device's own clock, which has no zone: "2027-01-31T08:15:00". */
  measuredAt: string | null;
  quality: MeasurementItem['quality'];
  /** What the device has noticed, joined by commas. */
  qualityReason: string | null;
}

type Common = Pick<ParsedDeviceReading, 'measuredAt' | 'quality' | 'qualityReason'>;

const plain: Common = { measuredAt: null, quality: 'UNKNOWN', qualityReason: null };

/** To so many decimals, halves away from zero. */
function rounded(value: number, decimals: number): number {
  const scale = 10 ** decimals;
  return (Math.sign(value) * Math.round(Math.abs(value) * scale)) / scale;
}

const hasBit = (flags: number, bit: number): boolean => ((flags >> bit) & 1) === 1;

/** These mantissas stand for "not a number", "not at this resolution", both infinities and a reserved value. */
const noNumber = (half: number) => [half - 2, half - 1, half, half + 1, half + 2];

/** A number with its own exponent, as medical devices write it; the mantissa has so many bits. */
function medicalFloat(raw: number, exponent: number, bits: 12 | 24): number {
  const half = 2 ** (bits - 1);
  if (noNumber(half).includes(raw)) return Number.NaN;
  const mantissa = raw >= half ? raw - 2 * half : raw;
  return rounded(exponent < 0 ? mantissa / 10 ** -exponent : mantissa * 10 ** exponent, 6);
}

const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** Reads one field after the other; a payload that ends too early is no reading. */
class GattPayloadReader {
  private at = 0;

  constructor(private readonly data: DataView) {}

  readUint8 = (): number => this.data.getUint8(this.take(1));
  readUint16 = (): number => this.data.getUint16(this.take(2), true);
  readSint16 = (): number => this.data.getInt16(this.take(2), true);

  readSfloat(): number {
    const raw = this.readUint16();
    const exponent = raw >> 12;
    return medicalFloat(raw & 0xfff, exponent > 7 ? exponent - 16 : exponent, 12);
  }

  readFloat32(): number {
    const from = this.take(4);
    const mantissa = this.data.getUint16(from, true) + this.data.getUint8(from + 2) * 0x10000;
    return medicalFloat(mantissa, this.data.getInt8(from + 3), 24);
  }

  /** Null for a device that doesn't know the day, and for a day that doesn't exist. */
  readDateTime(): string | null {
    const year = this.readUint16();
    const [month, day, hours, minutes, seconds] = Array.from({ length: 5 }, this.readUint8) as [
      number,
      number,
      number,
      number,
      number,
    ];
    const text = `${year}-${twoDigits(month)}-${twoDigits(day)}T${[hours, minutes, seconds].map(twoDigits).join(':')}`;
    const date = new Date(`${text}Z`);
    return year > 0 && !Number.isNaN(date.getTime()) && date.toISOString().startsWith(text) ? text : null;
  }

  private take(length: number): number {
    const from = this.at;
    if (from + length > this.data.byteLength) throw new GattDecodeError('TRUNCATED_PAYLOAD');
    this.at += length;
    return from;
  }
}

function requireAvailable(name: string, value: number): number {
  if (!Number.isFinite(value)) throw new GattDecodeError(`VALUE_NOT_AVAILABLE:${name}`);
  return value;
}

/** The names of the bits that are set, in the order of the list. */
const flagsIn = (status: number, names: readonly (readonly [bit: number, name: string])[]): string[] =>
  names.filter(([bit]) => hasBit(status, bit)).map(([, name]) => name);

/** A pulse that came with another reading; a device may leave it out. */
const pulseWith = (value: number, common: Common): ParsedDeviceReading[] =>
  Number.isFinite(value) ? [{ type: 'HEART_RATE', value, secondaryValue: null, unit: 'bpm', ...common }] : [];

function decodeWeightMeasurement(payload: GattPayloadReader): ParsedDeviceReading[] {
  const flags = payload.readUint8();
  const raw = payload.readUint16();
  if (raw === 0xffff) throw new GattDecodeError('VALUE_NOT_AVAILABLE:weight');
  const value = hasBit(flags, 0) ? rounded(raw * 0.01 * 0.45359237, 2) : rounded(raw * 0.005, 3);
  const measuredAt = hasBit(flags, 1) ? payload.readDateTime() : null;
  return [{ type: 'BODY_WEIGHT', value, secondaryValue: null, unit: 'kg', ...plain, measuredAt }];
}

function decodeSpotCheckMeasurement(payload: GattPayloadReader): ParsedDeviceReading[] {
  const flags = payload.readUint8();
  const saturation = requireAvailable('spo2', payload.readSfloat());
  const pulse = payload.readSfloat();
  const measuredAt = hasBit(flags, 0) ? payload.readDateTime() : null;
  const hasStatus = hasBit(flags, 1);
  const found = flagsIn(hasStatus ? payload.readUint16() : 0, [
    [6, 'EARLY_ESTIMATED_DATA'],
    [7, 'VALIDATED_DATA'],
    [14, 'QUESTIONABLE_MEASUREMENT'],
    [15, 'INVALID_MEASUREMENT'],
  ]);
  const isDoubtful = found.includes('QUESTIONABLE_MEASUREMENT') || found.includes('EARLY_ESTIMATED_DATA');
  const common: Common = {
    measuredAt,
    quality: found.includes('INVALID_MEASUREMENT')
      ? 'INVALID'
      : isDoubtful
        ? 'QUESTIONABLE'
        : hasStatus
          ? 'GOOD'
          : 'UNKNOWN',
    qualityReason: found.join() || null,
  };
  return [
    { type: 'SPO2', value: saturation, secondaryValue: null, unit: '%', ...common },
    ...pulseWith(pulse, common),
  ];
}

function decodeHeartRateMeasurement(payload: GattPayloadReader): ParsedDeviceReading[] {
  const flags = payload.readUint8();
  const value = hasBit(flags, 0) ? payload.readUint16() : payload.readUint8();
  if (!hasBit(flags, 2)) return pulseWith(value, plain);
  const touches = hasBit(flags, 1);
  return pulseWith(value, {
    measuredAt: null,
    quality: touches ? 'GOOD' : 'QUESTIONABLE',
    qualityReason: touches ? null : 'NO_SENSOR_CONTACT',
  });
}

const mmHgPerKilopascal = 7.50062;

function decodeBloodPressureMeasurement(payload: GattPayloadReader): ParsedDeviceReading[] {
  const flags = payload.readUint8();
  const inMmHg = (value: number) => (hasBit(flags, 0) ? rounded(value * mmHgPerKilopascal, 0) : value);
  const value = inMmHg(requireAvailable('systolic', payload.readSfloat()));
  const secondaryValue = inMmHg(requireAvailable('diastolic', payload.readSfloat()));
  // The mean pressure isn't kept.
  payload.readSfloat();
  const measuredAt = hasBit(flags, 1) ? payload.readDateTime() : null;
  const pulse = hasBit(flags, 2) ? payload.readSfloat() : Number.NaN;
  if (hasBit(flags, 3)) payload.readUint8();
  const hasStatus = hasBit(flags, 4);
  const found = flagsIn(hasStatus ? payload.readUint16() : 0, [
    [0, 'BODY_MOVEMENT'],
    [1, 'CUFF_TOO_LOOSE'],
    [2, 'IRREGULAR_PULSE'],
    [5, 'IMPROPER_POSITION'],
  ]);
  const common: Common = {
    measuredAt,
    // An irregular pulse is the patient's, and no fault of the reading.
    quality: found.some((flag) => flag !== 'IRREGULAR_PULSE')
      ? 'QUESTIONABLE'
      : hasStatus
        ? 'GOOD'
        : 'UNKNOWN',
    qualityReason: found.join() || null,
  };
  return [
    { type: 'BLOOD_PRESSURE', value, secondaryValue, unit: 'mmHg', ...common },
    ...pulseWith(pulse, common),
  ];
}

function decodeTemperatureMeasurement(payload: GattPayloadReader): ParsedDeviceReading[] {
  const flags = payload.readUint8();
  const read = requireAvailable('temperature', payload.readFloat32());
  const value = hasBit(flags, 0) ? rounded(((read - 32) * 5) / 9, 2) : read;
  const measuredAt = hasBit(flags, 1) ? payload.readDateTime() : null;
  return [{ type: 'BODY_TEMPERATURE', value, secondaryValue: null, unit: '°C', ...plain, measuredAt }];
}

/** The sample type of the fluid with which a meter is tested. */
const controlSolution = 10;

function decodeGlucoseMeasurement(payload: GattPayloadReader): ParsedDeviceReading[] {
  const flags = payload.readUint8();
  // The sequence number isn't kept.
  payload.readUint16();
  const base = payload.readDateTime();
  const offset = hasBit(flags, 0) ? payload.readSint16() : 0;
  const measuredAt =
    base && new Date(Date.parse(`${base}Z`) + offset * 60_000).toISOString().slice(0, base.length);
  if (!hasBit(flags, 1)) throw new GattDecodeError('NO_CONCENTRATION_FIELD');
  const concentration = requireAvailable('glucose', payload.readSfloat());
  const sampleType = payload.readUint8() & 0xf;
  if (sampleType === controlSolution) return [];
  const inMoles = hasBit(flags, 2);
  const isDoubtful = hasBit(flags, 3);
  return [
    {
      type: 'BLOOD_GLUCOSE',
      value: inMoles ? rounded(concentration * 1000, 2) : rounded(concentration * 100_000, 0),
      secondaryValue: null,
      unit: inMoles ? 'mmol/L' : 'mg/dL',
      measuredAt,
      quality: isDoubtful ? 'QUESTIONABLE' : 'UNKNOWN',
      qualityReason: isDoubtful ? 'SENSOR_STATUS_ANNUNCIATION' : null,
    },
  ];
}

const decoders = new Map([
  [0x2a9d, decodeWeightMeasurement],
  [0x2a5e, decodeSpotCheckMeasurement],
  [0x2a37, decodeHeartRateMeasurement],
  [0x2a35, decodeBloodPressureMeasurement],
  [0x2a1c, decodeTemperatureMeasurement],
  [0x2a18, decodeGlucoseMeasurement],
]);

/** What a device has sent on one of its characteristics, named by its 16-bit number. */
export function decodeGattPayload(characteristic: number, data: DataView): ParsedDeviceReading[] {
  const decode = decoders.get(characteristic);
  if (!decode) throw new GattDecodeError('UNSUPPORTED_CHARACTERISTIC');
  return decode(new GattPayloadReader(data));
}
