import { useEffect } from 'react';
import { useFile } from '../navigation/late_content';
import { loadPatiently } from '../navigation/lazy_page';
import type { FormDialogProps } from './asked_dialog';
import type { Questions } from './form_item';

/** For who has another way to ask where the fields don't come. */
export const loadForms = loadPatiently(async () => (await import('./asked_dialog')).AskedDialog);

/**
 * Asks in a dialog or sheet what a table says, and closes once that has been saved. The fields come when it opens:
 * whoever only reads a page doesn't wait for them.
 */
export function FormDialog<Table extends Questions>(props: FormDialogProps<Table>) {
  const AskedDialog = useFile(loadForms);
  return <AskedDialog {...props} />;
}

/** For pages where somebody writes at a bed or on the road: there forms also have to open once the network is gone. */
export const useFormsAhead = (): void => useEffect(() => void loadForms().catch(() => {}), []);
