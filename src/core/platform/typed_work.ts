/** The open pages in which somebody has typed. What stands there is gone when the application starts again. */
const typedIn = new Set<number>();

export const noteTyping = (pageKey: number): void => void typedIn.add(pageKey);
export const forgetTyping = (pageKey: number): void => void typedIn.delete(pageKey);
export const hasTyped = (pageKey: number): boolean => typedIn.has(pageKey);
export const hasTypedWork = (): boolean => typedIn.size > 0;
