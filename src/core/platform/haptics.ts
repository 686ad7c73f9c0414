/** Lets a hand feel that something went wrong, where the phone can. */
export const heavyHaptic = (): void => {
  navigator.vibrate?.(80);
};
