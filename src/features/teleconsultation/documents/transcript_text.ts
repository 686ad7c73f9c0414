import type { TranscriptRow } from '../../../../contract/teleconsultation/reports';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled } from '../../../core/text/wording';

const speakers = vocabulary(
  {
    PRACTITIONER: ['Médecin', 'Doctor'],
    REPRESENTATIVE: ['Représentant légal', 'Legal representative'],
  },
  ['Patient', 'Patient'],
);

export const speakerLabel = (pickLocalized: PickLocalized, speaker: string | null): string =>
  speakers.label(pickLocalized, speaker);

export const fingerprintLabel = (pickLocalized: PickLocalized): string =>
  pickLocalized('Empreinte SHA-256', 'SHA-256 fingerprint');

/** A transcript as a text file. */
export function transcriptText(pickLocalized: PickLocalized, transcript: TranscriptRow): string {
  const { practitioner, started_at, seal, segments } = transcript;
  return [
    `${pickLocalized('Transcription', 'Transcript')} — ${practitioner} — ${started_at}`,
    `${fingerprintLabel(pickLocalized)}: ${seal?.sha256 ?? '—'}`,
    '',
    ...segments.map(({ kind, speaker, text }) =>
      kind === 'SPEECH' ? labelled(pickLocalized, speakerLabel(pickLocalized, speaker), text) : `[${text}]`,
    ),
  ].join('\n');
}
