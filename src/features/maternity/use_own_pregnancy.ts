import { useQuery } from '@tanstack/react-query';
import { useOnboardingState } from '../../core/account/onboarding';
import { lastPeriodDateProvider } from '../../core/patient/last_period';
import { type OwnPregnancy, ownPregnancy } from '../../core/patient/own_pregnancy';
import { keptPregnanciesProvider } from '../../core/patient/pregnancies';
import { useToday } from '../../core/state/today';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';

/** What professionals have written about the signed-in woman's pregnancies. */
export function useOwnPregnancies() {
  const patientId = useOnboardingState()?.patientId ?? null;
  return useQuery({ ...keptPregnanciesProvider(patientId ?? ''), enabled: patientId != null });
}

/** Whether that is still on its way to a page that looks otherwise with it. */
export const useAwaitPregnancies = (): boolean => useBriefWait(useOwnPregnancies().isLoading);

/** Whether she is pregnant now, as far as her record or this phone knows. */
export function useOwnPregnancy(): OwnPregnancy | null {
  const { data: lastPeriod = null } = useQuery(lastPeriodDateProvider);
  const { data: pregnancies } = useOwnPregnancies();
  return ownPregnancy(lastPeriod, pregnancies?.data ?? [], useToday());
}
