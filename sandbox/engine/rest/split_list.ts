/** Splits at the commas that stand outside of brackets and quotes: `a,b(c,d),"e,f"` has three parts. */
export function splitList(list: string): string[] {
  const parts: string[] = [];
  let depth = 0;
  let isQuoted = false;
  let start = 0;
  for (let index = 0; index < list.length; index++) {
    const sign = list[index];
    if (isQuoted && sign === '\\') index++;
    else if (sign === '"') isQuoted = !isQuoted;
    else if (isQuoted) continue;
    else if (sign === '(') depth++;
    else if (sign === ')') depth--;
    else if (sign === ',' && depth === 0) {
      parts.push(list.slice(start, index));
      start = index + 1;
    }
  }
  const last = list.slice(start);
  return last === '' && parts.length === 0 ? [] : [...parts, last];
}

/** What stands between quotes, or the text itself when there are none. */
export const unquote = (text: string): string =>
  text.startsWith('"') && text.endsWith('"') ? text.slice(1, -1).replace(/\\(.)/g, '$1') : text;
