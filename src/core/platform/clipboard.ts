import { csvOf, htmlTableOf, type SheetRows } from '../text/sheet';

export const copyText = (text: string): Promise<void> => navigator.clipboard.writeText(text);

/**
 * Copies a table for a spreadsheet. Browsers allow it only for some seconds after a tap; what is still on its way is
 * promised to them during that time.
 */
export async function copySheet(rows: Promise<SheetRows>): Promise<void> {
  if (typeof ClipboardItem === 'undefined') return copyText(csvOf(await rows));
  const part = (type: string, write: (rows: SheetRows) => string) =>
    rows.then((ready) => new Blob([write(ready)], { type }));
  const item = new ClipboardItem({
    'text/plain': part('text/plain', csvOf),
    'text/html': part('text/html', htmlTableOf),
  });
  // The browser only says that there was nothing to copy, not why.
  await Promise.all([rows, navigator.clipboard.write([item])]);
}
