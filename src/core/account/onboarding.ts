import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import {
  hasOrganisationType,
  type IdentityStatus as IdentityStatusCode,
  type OnboardingRow,
} from '../../../contract/account';
import { callAppRpc } from '../backend/backend';
import { fieldsOf, jsonMapOrEmpty } from '../backend/json_map';
import { toAppError } from '../errors/app_error';
import { withTimeLimit } from '../platform/time_limit';
import { keepOnboarding, recallOnboarding } from './kept_onboarding';

const identityStatuses = {
  NOT_SUBMITTED: 'notSubmitted',
  SUBMITTED: 'submitted',
  VERIFIED: 'verified',
  TO_CONFIRM: 'toConfirm',
  CORRECTIONS_REQUIRED: 'correctionsRequired',
  EXPIRED: 'expired',
  SUSPENDED: 'suspended',
  REJECTED: 'rejected',
} as const satisfies Record<IdentityStatusCode, string>;

export type IdentityStatus = (typeof identityStatuses)[keyof typeof identityStatuses];

export const parseIdentityStatus = (code: string | null): IdentityStatus =>
  (Object.hasOwn(identityStatuses, code ?? '') && identityStatuses[code as keyof typeof identityStatuses]) ||
  'notSubmitted';

/** What an account still lacks before it can be used. */
export class OnboardingState {
  readonly patientId: string | null;
  readonly identityStatus: IdentityStatus;
  readonly accountKind: string;
  readonly orgId: string | null;
  readonly proStatus: string | null;
  readonly approved: boolean;

  constructor(
    answer: unknown,
    /** The backend couldn't be asked; this is how things were the last time. */
    readonly isKept = false,
  ) {
    const fields = fieldsOf<OnboardingRow>(jsonMapOrEmpty(answer));
    this.patientId = fields.text('patient_id');
    this.identityStatus = parseIdentityStatus(fields.text('identity_status'));
    this.accountKind = fields.text('account_kind') ?? 'PATIENT';
    this.orgId = fields.text('org_id');
    this.proStatus = fields.text('pro_status');
    this.approved = fields.flag('approved');
    fields.text('org_status');
  }

  get isPatient(): boolean {
    return this.accountKind === 'PATIENT';
  }

  get isOrganisation(): boolean {
    return hasOrganisationType(this.accountKind);
  }

  /** Whether the application of a professional or an organisation has been filed. */
  get hasAccountRecord(): boolean {
    return (this.isOrganisation ? this.orgId : this.proStatus) != null;
  }
}

export async function loadOnboardingState(): Promise<OnboardingState> {
  const answer = await callAppRpc('my_onboarding_state');
  if (answer == null) throw new TypeError('The onboarding state is missing');
  const state = new OnboardingState(answer);
  void keepOnboarding(answer).catch(() => {});
  return state;
}

/** How long the backend may take before what this phone remembers has to do. */
const longestWait = 5_000;

async function loadOrRecall({ client }: { client: QueryClient }): Promise<OnboardingState> {
  const { queryKey } = onboardingStateProvider;
  const asked = loadOnboardingState();
  // Later on it is asked because something has changed, which this phone can't remember.
  if (client.getQueryData(queryKey)) return asked;
  asked.catch(() => {});
  const kept = await recallOnboarding();
  if (!kept) return asked;
  try {
    return await withTimeLimit(asked, longestWait);
  } catch (failure) {
    if (toAppError(failure).kind !== 'network') throw failure;
    asked.then(
      (now) => client.setQueryData(queryKey, now),
      () => {},
    );
    return new OnboardingState(kept, true);
  }
}

/**
 * Where the account stands. While it loads nobody may be anywhere but on the loading page, which closes every
 * open page: so it reloads only when something has changed it, never by itself.
 */
export const onboardingStateProvider = queryOptions({
  queryKey: ['my_onboarding_state'],
  queryFn: loadOrRecall,
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
});

/** The onboarding state for views; null while it isn't known. */
export const useOnboardingState = (): OnboardingState | null =>
  useQuery({ ...onboardingStateProvider, enabled: false }).data ?? null;
