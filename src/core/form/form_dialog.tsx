import { use } from 'react';
import { loadOnce } from '../platform/late_files';
import { untilFilesCanCome } from '../platform/network';
import type { FormDialogProps } from './filled_dialog';
import type { Questions } from './form_item';

const filledDialog = loadOnce(() => untilFilesCanCome().then(() => import('./filled_dialog')));

/**
 * Asks in a dialog or sheet what a table says, and closes once that has been saved. Its fields come when it opens:
 * whoever only looks at a page does without them.
 */
export function FormDialog<Table extends Questions>(props: FormDialogProps<Table>) {
  const { FilledDialog } = use(filledDialog());
  return <FilledDialog {...props} />;
}
