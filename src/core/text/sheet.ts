/** A table for a spreadsheet: rows of cells, the headings among them. */
export type SheetRows = readonly (readonly string[])[];

/** "00412" is somebody's number in a register, and a spreadsheet keeps no more than 15 digits of one. */
const isNumber = (text: string): boolean => /^-?(0|[1-9]\d{0,14})([.,]\d+)?$/.test(text);
/** "+243 990 000 021" also begins with a sign, and is no formula. */
const isSignedNumber = (text: string): boolean => /^[+-]\d[\d .,()/-]*$/.test(text);

/** A spreadsheet runs what begins like this, also when somebody has typed it for a name. */
const asText = (cell: string): string =>
  /^[=+\-@\t\r]./s.test(cell) && !isSignedNumber(cell) ? `'${cell}` : cell;

export const quoteCsvField = (text: string): string => `"${asText(text).replaceAll('"', '""')}"`;

export const csvOf = (rows: SheetRows): string =>
  rows.map((row) => `${row.map(quoteCsvField).join(';')}\n`).join('');

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => entities[sign] ?? sign);

/** Keeps a spreadsheet from reckoning with "+243990000021". The page's policy lets this one style through. */
export const textCellStyle = "mso-number-format:'\\@'";

/** The same as a table, which spreadsheets prefer when both are pasted: they don't part a text at semicolons. */
export function htmlTableOf(rows: SheetRows): string {
  const cell = (text: string) =>
    isNumber(text) ? `<td>${text}</td>` : `<td style="${textCellStyle}">${escaped(asText(text))}</td>`;
  return `<table>${rows.map((row) => `<tr>${row.map(cell).join('')}</tr>`).join('')}</table>`;
}
