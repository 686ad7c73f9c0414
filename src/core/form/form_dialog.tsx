import { useFile } from '../navigation/late_content';
import { loadPatiently } from '../navigation/lazy_page';
import type { FormDialogProps } from './asked_dialog';
import type { Questions } from './form_item';

const dialogFile = loadPatiently(async () => (await import('./asked_dialog')).AskedDialog);

/**
 * Asks in a dialog or sheet what a table says, and closes once that has been saved. The fields come when it opens:
 * whoever only reads a page doesn't wait for them.
 */
export function FormDialog<Table extends Questions>(props: FormDialogProps<Table>) {
  const AskedDialog = useFile(dialogFile);
  return <AskedDialog {...props} />;
}
