import type { RefusalCode } from '../../../contract/refusal_code';
import { queryFailureMessage } from '../errors/app_error';

/** The code with which the backend's messages begin. */
const outboxErrorCode = (message: string): string | null =>
  /^[A-Z][A-Z0-9_]{2,60}/.exec(message.trim())?.[0] ?? null;

const storageCodes: Readonly<Record<string, RefusalCode>> = {
  '403': 'FORBIDDEN',
  '413': 'ATTACHMENT_TOO_LARGE',
  '415': 'ATTACHMENT_TYPE_NOT_ALLOWED',
};

/** By this a procedure's own refusals are known; one without a code was an answer. */
const ownRefusal = 'P0001';

/** The storage service refuses an ended token as it refuses somebody without the right. */
const isTokenOver = (message: unknown): boolean => /"exp" claim/.test(String(message));

/** Why the backend has refused something; null when it has said nothing of the kind, so that another try may succeed. */
export function outboxRefusal(failure: unknown): string | null {
  const { code = ownRefusal, statusCode, message, ...marks } = Object(failure) as Record<string, unknown>;
  if ('__isStorageError' in marks)
    return isTokenOver(message) ? null : (storageCodes[String(statusCode)] ?? null);
  return code === ownRefusal ? outboxErrorCode(queryFailureMessage(failure) ?? '') : null;
}
