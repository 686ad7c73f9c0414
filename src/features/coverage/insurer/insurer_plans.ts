import { queryOptions } from '@tanstack/react-query';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { isSureRefusal, refusalSentences } from '../../../core/errors/refusal';
import type { Wording } from '../../../core/text/wording';
import { secondFactorNeeded } from '../insurer_code';

/** The plans that an organisation has published, the newest first. */
export const insurerPlansProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['insurer', organisationId, 'plans'],
    async queryFn() {
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('insurance_offers')
        .select()
        .eq('insurer_org_id', organisationId)
        .order('created_at', { ascending: false, nullsFirst: false })
        .throwOnError();
      return data;
    },
    refetchOnMount: 'always',
  });

/** Who has asked an organisation for a membership. */
export const insurerMembershipsProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['insurer', organisationId, 'memberships'],
    queryFn: async () => (await callAppRpc('insurer_enrollments', { p_org: organisationId })) ?? [],
    refetchOnMount: 'always',
  });

const explainOther = refusalSentences({
  ALREADY_DECIDED: [
    'Cette demande a déjà reçu une réponse. La liste est à jour.',
    'This request has already been answered. The list is up to date.',
  ],
  FIELDS_MISSING: [
    "L'offre est incomplète. Vérifiez chaque champ.",
    'The plan is incomplete. Check each field.',
  ],
});

/** With that code the database says that somebody's rights don't suffice. */
export const isWithoutSecondFactor = (failure: unknown): boolean =>
  isSureRefusal(failure) && (failure as { code: string }).code === '42501';

export const explainInsurer = (failure: unknown): Wording =>
  isWithoutSecondFactor(failure) ? secondFactorNeeded : explainOther(failure);
