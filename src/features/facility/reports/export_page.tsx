import type { ExportRow, FacilityExportRow } from '../../../../contract/facility/exports';
import { usePage } from '../../../core/navigation/page_context';
import type { PdfSection } from '../../../core/pdf/report_pdf';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { reportSections } from './export_document';
import { useExport } from './use_export';

interface ExportPageProps {
  facilityId: string;
  row: FacilityExportRow;
  made: ExportRow;
}

/** What a document says, for whoever validates it or hands it out. */
export function ExportPage({ facilityId, row, made }: ExportPageProps) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const { title, origin, giveOut, validate } = useExport(facilityId, row);
  const validateAndClose = async () => {
    if ((await validate()) !== undefined) page.close();
  };
  return (
    <SimplePage title={title} wide>
      <p>{origin}</p>
      {reportSections(made).map((section) => (
        <Section key={section.title} section={section} />
      ))}
      <BottomBar>
        {row.validated_at == null ? (
          <>
            <OutlinedButton {...giveOut} />
            <PrimaryButton label={pickLocalized('Valider', 'Validate')} onPress={validateAndClose} />
          </>
        ) : (
          <PrimaryButton {...giveOut} />
        )}
      </BottomBar>
    </SimplePage>
  );
}

/** On a small phone a row of many columns is a card of its own. */
function Section({ section: { title, headings = [], rows } }: { section: PdfSection }) {
  const pickLocalized = usePickLocalized();
  const isWide = headings.length > 2;
  const factsOf = (row: readonly string[]) =>
    row.flatMap((fact, column) =>
      column === 0 || fact === '—' ? [] : labelled(pickLocalized, headings[column], fact),
    );
  return (
    <>
      <SectionTitle title={title} />
      {isWide ? (
        <CardColumns inRows>
          {rows.map((row, index) => (
            <ListRow key={index} title={row[0]} subtitle={factsOf(row).join(' • ')} />
          ))}
        </CardColumns>
      ) : (
        <Card>
          {rows.map(([label = '', value]) => (
            <LabelValueLine key={label} label={label} value={value} />
          ))}
        </Card>
      )}
    </>
  );
}
