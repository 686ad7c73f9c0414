/** An error in the form of the hosted REST interface. */
export class RestError extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
    readonly details: string | null = null,
  ) {
    super(message);
  }
}

export const badQuery = (text: string): RestError =>
  new RestError(400, 'PGRST100', `failed to parse "${text}"`);
