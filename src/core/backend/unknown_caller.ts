let find = (): void => {};

/** Runs whenever the backend no longer knows who is asking, although this device has a session. */
export const onUnknownCaller = (run: () => void): void => {
  find = run;
};

export const reportUnknownCaller = (): void => find();
