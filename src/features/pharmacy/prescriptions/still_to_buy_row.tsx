import { useQuery } from '@tanstack/react-query';
import IcOutlineShoppingBag from '~icons/ic/outline-shopping-bag';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { myPrescriptionsProvider } from './my_prescriptions';
import { stillToBuy } from './still_to_buy';

/** Seldom read again: beside the treatments it only has to be known that something is missing. */
const anHour = 3_600_000;

interface StillToBuyRowProps {
  patientId: string | null;
  /** The names of what is taken now. */
  taken: readonly string[];
}

/** Leads from somebody's treatments to what is missing among them because nobody has bought it. */
export function StillToBuyRow({ patientId, taken }: StillToBuyRowProps) {
  const pickLocalized = usePickLocalized();
  const isForOther = useRepresentedPatient() != null;
  const { entries = [] } =
    useQuery({ ...myPrescriptionsProvider, staleTime: anHour, refetchOnWindowFocus: false }).data ?? {};
  const names = stillToBuy(
    entries.filter((entry) => (entry.patientId ? entry.patientId === patientId : !isForOther)),
    taken,
  );
  if (names.length === 0) return null;
  return (
    <ListRow
      leading={<IcOutlineShoppingBag />}
      tone="orange"
      title={pickLocalized('Encore à acheter', 'Still to buy')}
      subtitle={names.join(', ')}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => void push('/prescriptions')}
    />
  );
}
