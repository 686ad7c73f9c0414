import { keptForOne } from '../offline/kept_for_one';

const kept = keptForOne('tuvela.onboarding');

/** Where the account stood the last time. A start without a network leads there, to all that this phone keeps. */
export const keepOnboarding = (answer: object): Promise<void> => kept.keep({ answer });

export const recallOnboarding = async (): Promise<unknown> => (await kept.recall())?.answer ?? null;
