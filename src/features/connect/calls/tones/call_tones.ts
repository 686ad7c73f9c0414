/** Rings and vibrates until the answer is stopped. */
export function startIncomingRing(): void {}

export function stopRinging(): void {}

/** What the caller hears while the other phone rings. */
export function setRingbackPlaying(_on: boolean): void {}

/** Once, for a call that ends without being taken. */
export function playBusyTone(): void {}
