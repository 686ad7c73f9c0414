import type { Wording } from '../text/wording';
import type { UserErrorKey } from './app_error_sentences';
import { firstSentences, NewVersionError } from './first_words';

export interface ToldFailure {
  readonly kind: UserErrorKey;
  readonly sentence: Wording;
}

/** Puts a failure into words for the first pages, which open before the sentences of all failures are there. */
export async function tellFailure(failure: unknown): Promise<ToldFailure> {
  try {
    const { toAppError } = await import('./app_error');
    return toAppError(failure);
  } catch {
    const kind = failure instanceof NewVersionError ? 'newVersion' : 'network';
    return { kind, sentence: firstSentences[kind] };
  }
}
