import { useMutation } from '@tanstack/react-query';
import IcOutlineScience from '~icons/ic/outline-science';
import IcRoundDownload from '~icons/ic/round-download';
import IcRoundHourglassBottom from '~icons/ic/round-hourglass-bottom';
import type { TranscriptRow, TranscriptSegmentRow } from '../../../../contract/teleconsultation/reports';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { showBackendErrorSnack } from '../../../core/ui/dialogs/backend_error_snack';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { ScreenRecordingGuard } from '../../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useReadAtOpening } from '../../../core/ui/pages/use_read_at_opening';
import { formatConsultationDuration } from '../consultation_duration';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { PatientName } from '../patient_name';
import { RefusableContent } from '../refusable_content';
import { downloadTranscriptText } from './downloads';
import { SealStatusCard } from './seal_status_card';
import styles from './transcript_page.module.css';
import { speakerLabel } from './transcript_text';

interface ConsultationTranscriptPageProps {
  transcriptId: string;
  /** Whom a professional has opened, since no transcript says whose it is. */
  patientId: string | null;
}

/** What was said in a consultation. */
export function ConsultationTranscriptPage({ transcriptId, patientId }: ConsultationTranscriptPageProps) {
  const pickLocalized = usePickLocalized();
  const transcript = useReadAtOpening('get_transcript', () =>
    ConsultationRecordsRepository.getTranscript(transcriptId),
  );
  const page = usePage();
  const exportTranscriptText = useMutation({
    mutationFn: () => downloadTranscriptText(transcriptId, () => isPageOpen(page)),
    onError: showBackendErrorSnack,
  });
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={pickLocalized('Transcription', 'Transcript')}
        subtitle={patientId && <PatientName patientId={patientId} />}
        extra={<ActingForBanner />}
        icons={
          <IconButton
            label={pickLocalized('Télécharger', 'Download')}
            icon={<IcRoundDownload />}
            disabled={exportTranscriptText.isPending}
            onPress={() => exportTranscriptText.mutate()}
          />
        }
      >
        <RefusableContent of={transcript}>{(read) => <Transcript transcript={read} />}</RefusableContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}

function Transcript({ transcript }: { transcript: TranscriptRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { practitioner, started_at, duration_s, is_simulated, seal, segments } = transcript;
  return (
    <>
      <ListRow
        title={practitioner}
        subtitle={`${format.date(started_at)} · ${formatConsultationDuration(duration_s)}`}
      />
      {is_simulated && (
        <InfoNote icon={<IcOutlineScience />} tone="grey">
          {pickLocalized("Transcription d'essai (moteur de test).", 'Trial transcript (test engine).')}
        </InfoNote>
      )}
      {seal?.sealed ? (
        <SealStatusCard
          isIntact={seal.intact === true}
          intactText={pickLocalized(
            "Transcription scellée : l'empreinte est vérifiée, le texte n'a pas été modifié.",
            'Transcript sealed: the fingerprint is verified, the text has not been changed.',
          )}
        />
      ) : (
        <InfoNote icon={<IcRoundHourglassBottom />} tone="grey">
          {pickLocalized(
            "Consultation en cours : la transcription sera scellée à la fin de l'appel.",
            'Consultation in progress: the transcript will be sealed at the end of the call.',
          )}
        </InfoNote>
      )}
      <p className={styles.note}>
        {pickLocalized(
          'Lecture seule : personne ne peut modifier ce texte, pas même les administrateurs.',
          'Read-only: nobody can change this text, not even administrators.',
        )}
      </p>
      {segments.length > 0 && (
        <Card>
          {/* biome-ignore lint/a11y/noNoninteractiveTabindex: with nothing to press, only this lets the keyboard scroll */}
          <section className={styles.segments} tabIndex={0} aria-label={pickLocalized('Texte', 'Text')}>
            {segments.map((segment, index) => (
              <Segment key={index} segment={segment} />
            ))}
          </section>
        </Card>
      )}
    </>
  );
}

function Segment({ segment: { kind, speaker, text } }: { segment: TranscriptSegmentRow }) {
  const pickLocalized = usePickLocalized();
  if (kind !== 'SPEECH') return <p className={styles.event}>— {text} —</p>;
  return (
    <div>
      <p className={styles.speaker}>{speakerLabel(pickLocalized, speaker)}</p>
      <p className={styles.speech}>{text}</p>
    </div>
  );
}
