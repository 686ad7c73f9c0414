import { toPdfSafeText } from '../text/pdf_safe_text';
import { type Face, textWidth } from './helvetica';

/** How many characters of a word that is wider than a line go onto it, if possible up to a hyphen. */
function breakingPoint(word: string, face: Face, size: number, width: number): number {
  let end = 1;
  let used = textWidth(word.slice(0, 1), face, size);
  while (end < word.length) {
    used += textWidth(word.charAt(end), face, size);
    if (used > width) break;
    end++;
  }
  return word.slice(0, end).search(/[^ \-/]*$/) || end;
}

/** A common blank between two groups of a number. At the end of a line it would turn "1 500 mg" into "500 mg". */
const blankInNumber = /(?<=\d) (?=\d{3}(?!\d))/g;

/**
 * The printable lines of a text. No-break spaces still hold words together here, so that the groups of
 * "1 500 CDF" stay on one line, although they are printed as common ones.
 */
export function wrapText(text: string, face: Face, size: number, width: number): string[] {
  return text.split(/\r\n?|\n/).flatMap((paragraph) => {
    const lines: string[] = [];
    let line = '';
    const words = paragraph.replace(blankInNumber, '\u00a0').split(/[ \t]+/);
    for (const word of words.map(toPdfSafeText)) {
      const longer = line && word ? `${line} ${word}` : line + word;
      if (textWidth(longer, face, size) <= width) {
        line = longer;
        continue;
      }
      if (line) lines.push(line);
      line = word;
      while (textWidth(line, face, size) > width) {
        const end = breakingPoint(line, face, size, width);
        lines.push(line.slice(0, end));
        line = line.slice(end);
      }
    }
    return [...lines, line];
  });
}
