import type { ReportContent } from '../../../../contract/teleconsultation/reports';
import { usePickLocalized } from '../../../core/text/language';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import styles from './report_section_cards.module.css';
import { writtenSections } from './report_sections';

/** A report as it is read. */
export function ReportSectionCards({ content }: { content: ReportContent | null }) {
  const pickLocalized = usePickLocalized();
  return (
    <CardColumns inRows>
      {writtenSections(pickLocalized, content).map(({ key, title, text }) => (
        <Card key={key}>
          <h2 className={styles.title}>{title}</h2>
          <p className={styles.text}>{text}</p>
        </Card>
      ))}
    </CardColumns>
  );
}
