import { afterBirth } from '../../../../contract/measurements/limits';
import { serverNow } from '../../../core/state/server_clock';

/** Whether a birth is so recent that what endangers a pregnant woman still endangers the mother. */
export const isRecentBirth = (deliveredAt: string | undefined): boolean =>
  deliveredAt !== undefined && serverNow().getTime() - Date.parse(deliveredAt) < afterBirth * 86_400_000;
