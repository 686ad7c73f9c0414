/** A refusal by the operator's HTTP API: the status and the error code of its answer. */
export class BackendException extends Error {
  override readonly name = 'BackendException';
  readonly status: number;
  readonly code: string;

  constructor(status: number, code: string) {
    super(`BackendException(${status}, ${code})`);
    this.status = status;
    this.code = code;
  }

  override toString(): string {
    return this.message;
  }
}
