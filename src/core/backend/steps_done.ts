import { jsonMapOrEmpty } from './json_map';
import { isSameContent } from './same_content';
import { readStoredSession } from './stored_session';

interface Step {
  /** What went in, as JSON. */
  sent: string;
  answer: unknown;
}

type Done = Record<string, Step | undefined>;

const wasDoneWith = ({ sent }: Step, input: unknown): boolean =>
  isSameContent(JSON.parse(sent), input ?? null);

const userId = (): string | null => readStoredSession()?.user?.id ?? null;

/**
 * Lets something that is sent in several steps go on where it was cut off: what has succeeded with the same input
 * isn't done again. It belongs to one person; nothing more is sent once somebody else is signed in.
 */
export class StepsDone {
  readonly done: Done;
  private readonly owner = userId();

  constructor(
    /** What an earlier try has left. */
    before?: unknown,
    /** Keeps it on this phone, for a try after a restart. */
    private readonly keep: (done: Done) => Promise<unknown> = async () => {},
    /** Another tab has taken over. */
    private readonly replaced?: AbortSignal,
  ) {
    this.done = jsonMapOrEmpty(before) as Done;
  }

  async once<Answer>(name: string, input: unknown, run: () => Answer | Promise<Answer>): Promise<Answer> {
    this.mustBeOwners();
    const sent = JSON.stringify(input ?? null);
    const before = this.done[name];
    if (before && wasDoneWith(before, input)) return before.answer as Answer;
    const answer = await run();
    this.mustBeOwners();
    this.done[name] = { sent, answer };
    // A phone without room for it repeats a little more, no more than that.
    await this.keep(this.done).catch(() => {});
    return answer;
  }

  /** Whether it was done, but with something else. */
  wasDoneOtherwise(name: string, input: unknown): boolean {
    const before = this.done[name];
    return before !== undefined && !wasDoneWith(before, input);
  }

  isOwners = (): boolean => userId() === this.owner;

  mustBeOwners(): void {
    this.replaced?.throwIfAborted();
    if (!this.isOwners()) throw new Error('Somebody else is signed in');
  }
}
