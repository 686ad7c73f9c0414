import type { RefusalCode } from '../../../contract/refusal_code';

/** A refusal by the operator's HTTP API: the status and the error code of its answer. */
export class BackendException extends Error {
  override readonly name = 'BackendException';
  readonly status: number;
  readonly code: RefusalCode | `HTTP_${number}`;

  constructor(status: number, code: string) {
    super(`BackendException(${status}, ${code})`);
    this.status = status;
    this.code = code as typeof this.code;
  }

  override toString(): string {
    return this.message;
  }
}
