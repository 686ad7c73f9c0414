import type { Decision } from '../engine/implementation';
import { type AiProvider, providerStates } from './tables';

export const assistantDecisions: Record<string, Decision> = {
  set_ai_provider: {
    title: 'Change what the provider of the AI does from now on',
    subjects: () => Object.entries(providerStates).map(([id, label]) => ({ id, label })),
    decide(chosen, { tables: { aiProviders } }) {
      if (!Object.hasOwn(providerStates, chosen)) throw new Error(`There is no state ${chosen}`);
      const state = chosen as AiProvider['state'];
      if (aiProviders.get('provider')) aiProviders.update('provider', { state });
      else aiProviders.insert({ id: 'provider', state });
    },
  },
};
