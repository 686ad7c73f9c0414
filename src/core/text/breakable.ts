/** A code that stands as it was received: some are longer than a small phone is wide. */
export const breakable = (code: string): string => code.replaceAll('_', '_\u200b');
