import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { insurerMembershipsProvider } from '../insurer/insurer_plans';
import { othersWithNumberOf } from './enrolments';

interface NumberOfOthersProps {
  of: EnrolmentRow;
  organisationId: string;
}

/** Warns whoever decides on a membership that somebody else has the same number. */
export function NumberOfOthers({ of: enrolment, organisationId }: NumberOfOthersProps) {
  const pickLocalized = usePickLocalized();
  const all = useQuery({ ...insurerMembershipsProvider(organisationId), refetchOnMount: false }).data ?? [];
  const others = othersWithNumberOf(enrolment, all);
  if (others.length === 0) return null;
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="red">
      {pickLocalized('Ce numéro est aussi celui de\u00a0: ', 'This number is also that of: ') +
        others.map(({ patient_name }) => patient_name ?? '—').join(', ')}
    </InfoNote>
  );
}
