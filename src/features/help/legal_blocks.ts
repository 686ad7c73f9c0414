export type LegalBlock =
  { kind: 'chapter' | 'article' | 'paragraph'; text: string } | { kind: 'list'; lines: string[] };

const chapter = /^(PRÉAMBULE|PREAMBLE|CHAPITRE \d+|CHAPTER \d+)\b/;
const article = /^Article \d+ —/;
const bullet = '- ';

/** Finds the headings, lists and paragraphs of a document that is stored as plain text. */
export function legalBlocks(body: string): LegalBlock[] {
  const blocks: LegalBlock[] = [];
  for (const line of body.split('\n')) {
    const text = line.trim();
    const last = blocks.at(-1);
    if (text === '') continue;
    if (chapter.test(text)) blocks.push({ kind: 'chapter', text });
    else if (article.test(text)) blocks.push({ kind: 'article', text });
    else if (!text.startsWith(bullet)) blocks.push({ kind: 'paragraph', text });
    else if (last?.kind === 'list') last.lines.push(text.slice(bullet.length));
    else blocks.push({ kind: 'list', lines: [text.slice(bullet.length)] });
  }
  return blocks;
}
