import { recoveryDecisions } from './access/recovery_decisions';
import { accountDecisions } from './account/decisions';
import { providerDecisions } from './application/decisions';
import type { World } from './engine/world';
import { supportDecisions } from './help/decisions';
import { platformDecisions } from './home/decisions';
import type { Tables } from './tables';

/** What people outside the application decide: agents, administrators, partners. */
export interface Decision {
  title: string;
  /** On whom or on what it can be taken now. */
  subjects(tables: Tables): { id: string; label: string }[];
  /** What has to be written with it: names and labels. */
  fields?: Record<string, string>;
  decide(subjectId: string, world: World, written: Record<string, string>): void;
}

/** By the name under which a decision is sent: POST /operator/verify_identity with its "subject". */
export const decisions: Record<string, Decision> = {
  ...accountDecisions,
  ...recoveryDecisions,
  ...providerDecisions,
  ...platformDecisions,
  ...supportDecisions,
};
