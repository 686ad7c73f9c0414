/** A refusal of the authentication service, with one of its own codes. */
export class AuthFailure extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
    readonly details: object = {},
  ) {
    super(message);
  }
}

/** From this version of its interface on, the service names the code of an error in "code". */
export const versionWithCodes = '2024-01-01';
