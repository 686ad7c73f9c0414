import { useQuery } from '@tanstack/react-query';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundChecklist from '~icons/ic/round-checklist';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { oncologyContentProvider } from '../content/oncology_content';
import { OncologyEmergencyButton } from '../oncology_buttons';
import { useOncologyPages } from '../oncology_pages';
import { RiskQuestionnairePage } from './risk_questionnaire_page';

/** The questionnaires that lead to the right door. */
export function RiskAssessmentListPage() {
  const pickLocalized = usePickLocalized();
  const pages = useOncologyPages();
  const questionnaires = useQuery(oncologyContentProvider('QUESTIONNAIRE', useLanguage()));
  return (
    <SimplePage
      title={pickLocalized('Évaluation des risques', 'Risk assessment')}
      extra={<ActingForBanner />}
    >
      <InfoNote icon={<IcOutlineVerifiedUser />} tone="blue">
        {pickLocalized(
          'Ces questionnaires vous orientent seulement. Ils ne donnent ni diagnostic, ni score, ni probabilité. Seul un médecin peut poser un diagnostic.',
          'These questionnaires only guide you. They give no diagnosis, score or probability. Only a doctor can make a diagnosis.',
        )}
      </InfoNote>
      <AsyncContent
        of={questionnaires}
        isEmpty={(items) => items.length === 0}
        empty={pickLocalized(
          "Aucun questionnaire n'est encore disponible : chaque questionnaire doit d'abord être validé par le comité médical.",
          'No questionnaire is available yet: each one must first be approved by the medical committee.',
        )}
      >
        {(items) =>
          items.map((item) => (
            <ListRow
              key={item.id}
              leading={<IcRoundChecklist />}
              tone="violet"
              title={item.title}
              subtitle={item.summary}
              trailing={<IcRoundChevronRight aria-hidden="true" />}
              onPress={() => void pages.openView(<RiskQuestionnairePage questionnaire={item} />)}
            />
          ))
        }
      </AsyncContent>
      <OncologyEmergencyButton />
    </SimplePage>
  );
}
