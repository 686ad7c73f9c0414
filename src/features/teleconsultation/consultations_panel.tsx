import { useQuery } from '@tanstack/react-query';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundVideoLibrary from '~icons/ic/round-video-library';
import { useOnboardingState } from '../../core/account/onboarding';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { TextButton } from '../../core/ui/buttons/text_button';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionCard } from '../../core/ui/lists/section_card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { ConsultationIcon } from './consultation_icon';
import { patientConsultationsProvider } from './patient_consultations';

const shownRows = 5;

/** The last consultations of the signed-in person, with what came of them. */
export function ConsultationsPanel() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const consultations = useQuery(patientConsultationsProvider(useOnboardingState()?.patientId ?? null));
  return (
    <SectionCard
      icon={<IcOutlineDescription />}
      title={pickLocalized('Consultations et rapports', 'Consultations and reports')}
    >
      <AsyncContent
        of={consultations}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune consultation pour le moment.', 'No consultation yet.')}
      >
        {(rows) =>
          rows
            .slice(0, shownRows)
            .map(({ date, mode, practitioner, report_id }) => (
              <ListRow
                key={date}
                leading={<ConsultationIcon mode={mode} />}
                title={practitioner || 'Consultation'}
                subtitle={`${format.date(date)} · ${
                  report_id
                    ? pickLocalized('rapport disponible', 'report available')
                    : pickLocalized('rapport en attente', 'report pending')
                }`}
                trailing={report_id && <IcRoundChevronRight aria-hidden="true" />}
                onPress={report_id ? () => push(`/records/consultations/report/${report_id}`) : undefined}
              />
            ))
        }
      </AsyncContent>
      <div>
        <TextButton
          label={pickLocalized('Toutes les consultations', 'All consultations')}
          icon={<IcRoundVideoLibrary />}
          onPress={() => push('/records/consultations')}
        />
      </div>
    </SectionCard>
  );
}
