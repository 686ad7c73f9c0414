import type { ReactNode } from 'react';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineHourglassEmpty from '~icons/ic/outline-hourglass-empty';
import IcOutlineReport from '~icons/ic/outline-report';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { identityStatusColor, identityStatusLabel } from '../../core/account/identity_status';
import type { IdentityStatus } from '../../core/account/onboarding';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { ListRow } from '../../core/ui/lists/list_row';

function iconOf(status: IdentityStatus): ReactNode {
  if (status === 'notSubmitted') return <IcOutlineBadge />;
  if (status === 'submitted' || status === 'toConfirm') return <IcOutlineHourglassEmpty />;
  return <IcOutlineReport />;
}

/** Leads to the check of an identity that isn't verified. */
export function IdentityCard({ status }: { status: IdentityStatus }) {
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      leading={iconOf(status)}
      tone={identityStatusColor(status)}
      title={pickLocalized('Mon identité', 'My identity')}
      subtitle={identityStatusLabel(pickLocalized, status)}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => push('/identity')}
    />
  );
}
