import { usePage } from '../../navigation/page_context';
import { hasTyped } from '../../platform/typed_work';
import { useAskBeforeLeaving } from './ask_before_leaving';
import { SavingFrame, type SavingFrameProps } from './saving_frame';

/**
 * A dialog or sheet in which something is entered and sent. It closes only when that has succeeded, and asks before it
 * throws away what was typed; "Cancel" is meant as it says.
 */
export function SavingDialog(props: SavingFrameProps) {
  const page = usePage();
  useAskBeforeLeaving(() => hasTyped(page.key));
  return <SavingFrame {...props} />;
}
