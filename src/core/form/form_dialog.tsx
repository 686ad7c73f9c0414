import { useFile } from '../navigation/late_content';
import { loadPatiently } from '../navigation/lazy_page';
import type { FormDialogProps } from './asked_dialog';
import type { Questions } from './form_item';

export const loadForms = loadPatiently(async () => (await import('./asked_dialog')).AskedDialog);

/**
 * Asks in a dialog or sheet what a table says, and closes once that has been saved. Whoever only reads a page doesn't
 * wait for the fields: they come behind the first one that isn't the home page.
 */
export function FormDialog<Table extends Questions>(props: FormDialogProps<Table>) {
  const AskedDialog = useFile(loadForms);
  return <AskedDialog {...props} />;
}
