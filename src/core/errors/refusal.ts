import type { RefusalCode, Verdict } from '../../../contract/refusal_code';
import type { Wording } from '../text/wording';
import { queryFailureMessage, textOfFailure, toAppError } from './app_error';
import { BackendException } from './backend_exception';

/** A refusal that came as an answer: `ok` isn't true, and `reason` holds the code that says why. */
export class Refusal extends Error {
  override readonly name = 'Refusal';
}

/** Makes a failure of such an answer, so that nobody takes it for a success. */
export function mustBeOk<Answer extends { ok: unknown }>(answer: Answer): Exclude<Answer, { ok: false }> {
  if (answer.ok === true) return answer as Exclude<Answer, { ok: false }>;
  const { reason } = answer as Partial<Extract<Verdict, { ok: false }>>;
  throw new Refusal(reason ?? '');
}

/**
 * Whether the database itself has answered, and so has done nothing. After a lost answer, or one from something on the
 * way, nobody knows.
 */
export const isSureRefusal = (failure: unknown): boolean =>
  typeof failure === 'object' &&
  failure != null &&
  'code' in failure &&
  typeof failure.code === 'string' &&
  failure.code !== '';

/** Says to the person why something failed. */
export type Explain = (failure: unknown) => Wording;

/** What every page says that has no sentences of its own. */
export const failureSentence: Explain = (failure) => toAppError(failure).sentence;

/** The text in which the backend's code stands. */
export const refusalText = (failure: unknown): string =>
  failure instanceof BackendException
    ? failure.code
    : (queryFailureMessage(failure) ?? textOfFailure(failure));

/**
 * The sentences of one page, by the codes with which the backend refuses; the first one that a failure names decides.
 * `other` is for an answer that refuses with any other code. Whatever is left, such as a missing network, is said in
 * the general words.
 */
export const refusalSentences =
  (
    { other, ...own }: { readonly [Code in RefusalCode | 'other']?: Wording },
    otherwise: Explain = failureSentence,
  ): Explain =>
  (failure) => {
    const text = refusalText(failure);
    const known = Object.entries(own).find(([code]) => text.includes(code))?.[1];
    return known ?? (failure instanceof Refusal && other ? other : otherwise(failure));
  };
