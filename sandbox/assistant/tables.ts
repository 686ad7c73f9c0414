import type { AiTask } from '../../contract/assistant';
import { Table } from '../engine/table';

export interface AiRequest {
  id: string;
  patientId: string;
  task: AiTask;
  input: string | null;
  refusalReason: string | null;
  askerUserId: string | null;
  /** By a professional about her patient, not about herself or somebody whom she acts for. */
  isForCare: boolean;
  /** Its answer was fetched, or told of. */
  isSeen: boolean;
  /** The model will give up on it. */
  fails: boolean;
  createdAt: string;
}

/** The patients, by their ids, who let the AI explain what is in their record. */
export interface AiSelfUse {
  id: string;
  enabled: boolean;
}

export const providerStates = {
  WORKING: 'It answers',
  FAILING: 'It gives up on every request',
  MISSING: 'There is none',
} as const;

/** There is one row, or none as long as the provider works. */
export interface AiProvider {
  id: string;
  state: keyof typeof providerStates;
}

export const createAssistantTables = () => ({
  aiRequests: new Table<AiRequest>(),
  aiSelfUses: new Table<AiSelfUse>(),
  aiProviders: new Table<AiProvider>(),
});
