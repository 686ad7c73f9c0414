import IcOutlineFactCheck from '~icons/ic/outline-fact-check';
import type { OncologyRecordRow } from '../../../../contract/oncology/record';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { factLine, oncologyDateText } from './treatment_words';

/** What a patient has wanted to keep of her questionnaires; nothing when there is none. */
export function AssessmentsSection({
  title,
  assessments,
}: { title: string } & Pick<OncologyRecordRow, 'assessments'>) {
  const format = useFormat();
  if (!assessments?.length) return null;
  return (
    <SectionCard icon={<IcOutlineFactCheck />} title={title}>
      {assessments.map((assessment) => (
        <ListRow
          key={`${assessment.created_at} ${assessment.title}`}
          title={assessment.title}
          subtitle={factLine(assessment.message, oncologyDateText(format.date, assessment.created_at))}
        />
      ))}
    </SectionCard>
  );
}
