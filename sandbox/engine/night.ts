import type { World } from './world';

/** The hour in Kinshasa, seen from UTC. */
const earliest = 5;

/** Then nobody's phone rings for what can wait until the morning. */
export const isNight = ({ clock }: World): boolean => new Date(clock.now()).getUTCHours() < earliest;
