import { useQueryClient } from '@tanstack/react-query';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineSubtitles from '~icons/ic/outline-subtitles';
import IcRoundShare from '~icons/ic/round-share';
import type { PatientConsultation } from '../../../../contract/teleconsultation/reports';
import type { MinorRightsRow } from '../../../../contract/teleconsultation/shares';
import { useRepresentedNames } from '../../../core/account/represented_names';
import { useQueryOfPage } from '../../../core/navigation/page_context';
import { push, pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { formatConsultationDuration } from '../consultation_duration';
import { ConsultationIcon } from '../consultation_icon';
import styles from './consultation_card.module.css';
import { itemSharesProvider } from './item_shares';
import { ShareItemSheet } from './share_item_sheet';

interface ConsultationCardProps {
  patientId: string;
  consultation: PatientConsultation;
  /** None for who may not share, and as long as that isn't known. */
  rights: MinorRightsRow | null | undefined;
}

/** One consultation: what it left behind, or why there is nothing to read. */
export function ConsultationCard({ patientId, consultation, rights }: ConsultationCardProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  // Her own appointments lead here too, also to those of a child.
  const childName = useRepresentedNames(rights?.is_minor === true).get(patientId);
  const { date, mode, practitioner, duration_s, transcribed, transcript_id, report_id } = consultation;

  const samePatient = useQueryOfPage();

  async function share() {
    await pushView(
      <ShareItemSheet
        patientId={patientId}
        name={childName}
        consultation={consultation}
        mostDays={rights?.share_max_days ?? undefined}
      />,
      'sheet',
    );
    void holders.invalidateQueries(itemSharesProvider(patientId));
  }

  return (
    <ItemCard
      leading={<ConsultationIcon mode={mode} />}
      title={`${format.date(date)} · ${format.time(date)}`}
      subtitle={[practitioner, formatConsultationDuration(duration_s)].filter(Boolean).join(' · ')}
    >
      <div className={styles.left}>
        {transcript_id ? (
          <TextButton
            label={pickLocalized('Transcription', 'Transcript')}
            icon={<IcOutlineSubtitles />}
            onPress={() => push(`/records/consultations/transcript/${transcript_id}${samePatient}`)}
          />
        ) : (
          <StatusChip
            tone="grey"
            label={
              transcribed
                ? pickLocalized('Transcription non partagée', 'Transcript not shared')
                : pickLocalized('Sans transcription', 'No transcript')
            }
          />
        )}
        {report_id ? (
          <TextButton
            label={pickLocalized('Rapport du médecin', "Doctor's report")}
            icon={<IcOutlineDescription />}
            onPress={() => push(`/records/consultations/report/${report_id}${samePatient}`)}
          />
        ) : (
          // To others it may just not be open.
          rights !== null && (
            <StatusChip tone="grey" label={pickLocalized('Rapport à venir', 'Report to come')} />
          )
        )}
        {rights && (transcript_id || report_id) && (
          <TextButton
            label={pickLocalized('Partager', 'Share')}
            icon={<IcRoundShare />}
            onPress={() => void share()}
          />
        )}
      </div>
    </ItemCard>
  );
}
