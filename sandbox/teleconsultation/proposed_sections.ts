import type { ReportContent } from '../../contract/teleconsultation/reports';

/** By which words of the doctor each section is recognised. */
const said: readonly [section: string, words: RegExp][] = [
  ['diagnostic', /il s'agit|je pense à|diagnostic|c'est (une?|le|la) /i],
  ['traitement', /prenez|comprimé|traitement|sirop|prescri/i],
  ['suivi', /revenez|revoir|rappelez|contrôle|dans (une|deux|trois) semaine/i],
  ['conseils', /buvez|reposez|évitez|mangez|dormez|surveillez/i],
];

/**
 * Stands in for a model: sorts the lines of a conversation into the sections of a report. A section of which nobody has
 * spoken stays out.
 */
export function proposeSections(workingText: string): ReportContent {
  const found = new Map<string, string[]>();
  const add = (section: string, text: string) => found.set(section, [...(found.get(section) ?? []), text]);
  for (const line of workingText.split('\n')) {
    const [, speaker, text = ''] = /^(.+?) ?: (.+)$/.exec(line.trim()) ?? [];
    if (!speaker || text.endsWith('?')) continue;
    if (speaker === 'Médecin') {
      const section = said.find(([, words]) => words.test(text))?.[0];
      if (section) add(section, text);
    } else {
      add(found.has('motif') ? 'symptomes' : 'motif', text);
    }
  }
  return Object.fromEntries([...found].map(([section, texts]) => [section, texts.join(' ')]));
}
