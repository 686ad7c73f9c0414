/** Why the storage doesn't do what it is asked; `code` names it more closely than `error` does. */
export class StorageRefusal extends Error {
  constructor(
    readonly statusCode: number,
    readonly code: string,
    readonly error: string,
    message: string,
  ) {
    super(message);
  }

  /** The status of the reply is always 400; the one that is meant stands in the body. */
  get reply(): Response {
    const { statusCode, code, error, message } = this;
    return Response.json({ statusCode: String(statusCode), code, error, message }, { status: 400 });
  }
}

export const notFound = () => new StorageRefusal(404, 'NoSuchKey', 'not_found', 'Object not found');

export const notAllowed = (why = 'new row violates row-level security policy') =>
  new StorageRefusal(403, 'AccessDenied', 'Unauthorized', why);

export const tooLarge = () =>
  new StorageRefusal(
    413,
    'EntityTooLarge',
    'Payload too large',
    'The object exceeded the maximum allowed size',
  );

/** Something that every request of this kind has to carry isn't there. */
export const incomplete = (what: string) => new StorageRefusal(400, 'InvalidRequest', 'Error', what);

export const expired = '"exp" claim timestamp check failed';
export const damaged = 'Invalid Compact JWS';
