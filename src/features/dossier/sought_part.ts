/** For what somebody comes who opens her file by a link: it is long, and she needn't look for it. */
export const soughtParts = ['times', 'workplaces'] as const;
export type SoughtPart = (typeof soughtParts)[number] | undefined;
