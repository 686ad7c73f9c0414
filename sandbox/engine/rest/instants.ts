const instant = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d{1,6})?)?(Z|[+-]\d\d(:?\d\d)?)$/;

/** An instant of a request in the one form in which the tables hold it; any other value stays as it is. */
export function asHeld(value: unknown): unknown {
  if (typeof value !== 'string' || !instant.test(value) || Number.isNaN(Date.parse(value))) return value;
  const [, microseconds = ''] = /\.\d{3}(\d{1,3})/.exec(value) ?? [];
  const inMilliseconds = new Date(value).toISOString();
  return Number(microseconds) === 0
    ? inMilliseconds
    : inMilliseconds.replace('Z', `${microseconds.padEnd(3, '0')}Z`);
}

/** An instant as the database writes it: without the zeros at its end, and with an offset. */
export function asSent(value: unknown): unknown {
  if (typeof value !== 'string' || !value.endsWith('Z') || !instant.test(value)) return value;
  return value.replace(/(\.\d*?)0*Z$/, (_end, fraction) => `${fraction === '.' ? '' : fraction}+00:00`);
}
