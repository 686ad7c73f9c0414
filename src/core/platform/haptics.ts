/** Lets a hand feel that something went wrong, where the phone can. */
export const heavyHaptic = (): void => {
  navigator.vibrate?.(80);
};

/** As a phone does that rings in a pocket. */
export const ringHaptic = (): void => {
  navigator.vibrate?.(500);
};

/** Lets a finger feel that its tap counts. */
export const tapHaptic = (): void => {
  navigator.vibrate?.(10);
};

/** Lets a hand feel that something has come. */
export const mediumHaptic = (): void => {
  navigator.vibrate?.(40);
};
