import { sharedWork } from '../../core/state/shared_work';

/** In milliseconds. Of thousands of rows a new one may stand there some minutes later; a push message brings it at once. */
export const pauseAfter = (rows: readonly unknown[] = []): number => Math.max(0, rows.length - 100) * 600;

/** For lists that grow with the years. */
export const growingList = {
  ...sharedWork,
  refetchInterval: ({ state }: { state: { data?: readonly unknown[] | undefined } }) =>
    sharedWork.refetchInterval + pauseAfter(state.data),
};
