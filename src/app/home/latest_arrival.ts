let arrivedAt = 0;

/** Somebody has come to the home page or back to her phone, or has pulled the page down. */
export const noteArrival = (): void => {
  arrivedAt = Date.now();
};

/** Whether the home page has only lain there since. */
export const hasRestedSince = (moment: number): boolean => moment > arrivedAt;
