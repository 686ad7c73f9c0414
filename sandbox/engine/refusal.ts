import type { RefusalCode } from '../../contract/refusal_code';

const statuses: Partial<Record<RefusalCode, number>> = { AUTH_REQUIRED: 401, FORBIDDEN: 403 };

/** Leaves the caller waiting, as a service does that hangs. */
export class NoAnswer extends Error {}

/** Tells the caller no. The code is what the application recognises and puts into the person's words. */
export class Refusal extends Error {
  constructor(
    readonly code: RefusalCode,
    readonly status = statuses[code] ?? 400,
  ) {
    super(code);
  }
}
