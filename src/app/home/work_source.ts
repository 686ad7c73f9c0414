import type { NotificationTitleKey } from '../../../contract/connect/notification_title_key';
import type { PageLocation } from '../../core/navigation/paths';
import type { Wording } from '../../core/text/wording';

/** One kind of thing that waits for somebody who works here, and the page where it is done. */
export interface WaitingLine {
  label: Wording;
  count: number;
  /** The first of them: a patient's name, or what is to be done. */
  first?: string | null;
  isUrgent?: boolean;
  /** Where an organisation begins: there is nothing to count. */
  isFirstStep?: boolean;
  opens: PageLocation;
}

export interface WaitingWork {
  lines: WaitingLine[];
  /** The notifications that say the same. */
  told: NotificationTitleKey[];
  /** What each source has answered last; null where that isn't known. */
  answers: readonly (WaitingLine[] | null)[];
}

/** One thing that is asked for, with the notifications that say nothing else. */
export interface WorkSource {
  read: () => Promise<WaitingLine[]>;
  told: readonly NotificationTitleKey[];
}

/** For long lists, and for what seldom changes. */
export const rarelyRead = { staleTime: 900_000 };
