import { useQuery } from '@tanstack/react-query';
import type { DirectoryRow } from '../../../contract/care_team';
import { useLanguage } from '../../core/text/language';
import type { CareDoctor } from '../care_team/care_doctors';
import { professionalDirectory } from '../care_team/professional_directory';

/** Whom somebody has chosen elsewhere: in the directory, among her own doctors, or where only a name stands. */
export type ChosenDoctor = DirectoryRow | (Pick<CareDoctor, 'fullName'> & Partial<CareDoctor>);

/** What the directory tells of her: undefined until that is known, null where it can't be said who is meant. */
export function useChosenDoctor(chosen: ChosenDoctor | null): DirectoryRow | null | undefined {
  const language = useLanguage();
  const named = chosen && 'fullName' in chosen ? chosen : null;
  const { data, isFetched, failureCount } = useQuery({
    ...professionalDirectory(named?.fullName ?? '', { p_lang: language }),
    enabled: named != null,
  });
  if (!chosen || !('fullName' in chosen)) return chosen;
  if (!isFetched && failureCount === 0) return undefined;
  const { memberUserId, fullName } = chosen;
  const [found = null, namesake] =
    data?.doctors.filter((each) => (memberUserId ? each.user_id === memberUserId : each.name === fullName)) ??
    [];
  return namesake ? null : found;
}
