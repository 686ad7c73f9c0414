import { createStore } from 'zustand/vanilla';
import { hasOrganisationType } from '../../../../contract/account';
import { currentHolders } from '../../../core/account/holders';
import { homeSummaryProvider } from '../../../core/account/home_summary';
import {
  loadOnboardingState,
  type OnboardingState,
  onboardingStateProvider,
} from '../../../core/account/onboarding';
import type { JsonMap } from '../../../core/backend/json_map';
import { StepsDone } from '../../../core/backend/steps_done';
import { signedInUserId } from '../../../core/backend/stored_session';
import { textOf } from '../../../core/form/text_answer';
import { goTo } from '../../../core/navigation/page_stack';
import { oneAtATime } from '../../../core/platform/one_at_a_time';
import { myProfessionalApplicationProvider, organisationApplicationsProvider } from '../applications';
import { ApplicationSubmitter } from './application_submitter';
import {
  forgetApplication,
  keepForFiling,
  loadForFiling,
  loadUnfinished,
  takeBack,
  type UnfinishedApplication,
} from './kept_application';

/** The backend has sent the application back with a verdict, or something has failed on the way. */
export interface Stopped {
  form: JsonMap;
  verdict?: JsonMap;
  failure?: unknown;
}

export type Stage =
  | { is: 'loading' | 'sending' | 'sent' }
  | { is: 'filledIn'; entered: UnfinishedApplication }
  | ({ is: 'stopped' } & Stopped);

const knownOnboarding = () =>
  currentHolders().getQueryData<OnboardingState>(onboardingStateProvider.queryKey) ?? null;

/** What becomes of one person's application. */
function createSubmission() {
  const stage = createStore<Stage>(() => ({ is: 'loading' }));
  const show = (next: Stage) => stage.setState(next, true);

  async function file(entered: JsonMap, replaced: AbortSignal): Promise<void> {
    const onboarding = knownOnboarding();
    const form = { ...entered, kind: onboarding?.accountKind ?? entered.kind };
    const progress = new StepsDone(entered.filed, (filed) => keepForFiling({ ...form, filed }), replaced);
    const sentForm = () => ({ ...form, filed: progress.done });
    try {
      await keepForFiling(sentForm());
      const submitter = new ApplicationSubmitter(progress);
      const verdict = hasOrganisationType(textOf(form.kind))
        ? await submitter.submitOrganisationApplication(form, onboarding?.orgId ?? null)
        : await submitter.submitProfessionalApplication(form);
      progress.mustBeOwners();
      if (verdict.ok === true) {
        show({ is: 'sent' });
        await forgetApplication();
        void currentHolders().invalidateQueries(onboardingStateProvider);
      } else {
        await takeBack({ form: sentForm(), step: 0, verdict }).catch(() => {});
        show({ is: 'stopped', form: sentForm(), verdict });
        await refreshOnboarding();
      }
      for (const { queryKey } of affectedHolders) void currentHolders().invalidateQueries({ queryKey });
    } catch (failure) {
      show({ is: 'stopped', form: sentForm(), failure });
    }
  }

  async function showUnsent(): Promise<void> {
    const unfinished = await loadUnfinished();
    const { form, verdict } = unfinished ?? { form: {} };
    if (verdict) show({ is: 'stopped', form, verdict });
    else if (!unfinished && knownOnboarding()?.hasAccountRecord) goTo('/application');
    else show({ is: 'filledIn', entered: unfinished ?? { form, step: 0 } });
  }

  /** The mailed link opens a second tab, and two at once would open two organisations. */
  const fileAlone = oneAtATime('tuvela.filing', async (replaced) => {
    const entered = await loadForFiling(knownOnboarding()?.accountKind);
    if (entered) return file(entered, replaced);
    // The other tab has done it, and she is led to where that has brought her.
    show({ is: 'loading' });
    return currentHolders().invalidateQueries(onboardingStateProvider);
  });

  async function fileKept(form: JsonMap): Promise<void> {
    show({ is: 'sending' });
    await fileAlone().catch((failure) => show({ is: 'stopped', form, failure }));
  }

  return {
    stage,

    async submitApplication(form: JsonMap): Promise<void> {
      show({ is: 'sending' });
      try {
        await keepForFiling(form);
      } catch (failure) {
        show({ is: 'stopped', form, failure });
        return;
      }
      await fileKept(form);
    },

    /** Goes on where the person has left off. What she had finished is sent without asking her again. */
    async resumePendingApplication(): Promise<void> {
      if (stage.getState().is === 'sending') return;
      show({ is: 'loading' });
      const pending = await loadForFiling(knownOnboarding()?.accountKind);
      await (pending ? fileKept(pending) : showUnsent());
    },

    async editForm(form: JsonMap): Promise<void> {
      const entered = { form, step: 0 };
      await takeBack(entered).catch(() => {});
      show({ is: 'filledIn', entered });
    },
  };
}

const affectedHolders = [
  homeSummaryProvider,
  myProfessionalApplicationProvider,
  organisationApplicationsProvider,
];

/** Without the reload that would close the page, and with it what the person has to read there. */
async function refreshOnboarding(): Promise<void> {
  try {
    currentHolders().setQueryData(onboardingStateProvider.queryKey, await loadOnboardingState());
  } catch {}
}

let latest: { owner: string; submission: ReturnType<typeof createSubmission> } | null = null;

/** The signed-in person's, one for all pages, so that nothing is ever sent twice at the same time. */
export function applicationSubmission() {
  const owner = signedInUserId();
  if (latest?.owner !== owner) latest = { owner, submission: createSubmission() };
  return latest.submission;
}
