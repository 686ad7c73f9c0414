import { useWording } from '../text/wording';
import { FailurePanel } from '../ui/pages/failure_panel';
import { unreadAllergies } from './unknown_allergies';

interface UnreadAllergiesProps {
  /** What has read the medicines, and their allergies with them. */
  of: { isFetching: boolean; refetch: () => unknown };
}

/** Above medicines that nobody has compared with the allergies of whoever takes them: without a warning they look harmless. */
export function UnreadAllergies({ of: { isFetching, refetch } }: UnreadAllergiesProps) {
  const text = useWording();
  return <FailurePanel words={text(unreadAllergies)} failure={null} busy={isFetching} onRetry={refetch} />;
}
