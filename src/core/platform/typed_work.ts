/**
 * The open pages in which somebody has typed, and the names of what was recorded and not sent. What stands there is gone
 * when the application starts again.
 */
const typedIn = new Set<number | string>();

export const noteTyping = (place: number | string): void => void typedIn.add(place);
export const forgetTyping = (place: number | string): void => void typedIn.delete(place);
export const hasTypedWork = (): boolean => typedIn.size > 0;
