import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundInsights from '~icons/ic/round-insights';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import type { ExportRow } from '../../../../contract/facility/exports';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop, push, pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { exportLine, facilityExportsProvider } from '../../activity_reports/facility_exports';
import type { FacilityTabProps } from '../console/console_tab';
import { ExportCard } from './export_card';
import { GenerateDocumentDialog } from './generate_document_dialog';
import { shareExport } from './give_out_export';

/** What the facility hands out about itself. */
export function FacilityReportsTab({ facilityId }: FacilityTabProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const page = usePage();
  const history = useQuery(facilityExportsProvider(facilityId));

  async function openInstitutionalReport() {
    await push(`/facility/report?tab=reports&org=${facilityId}`);
    void history.refetch();
  }
  async function generateFacilityDocument() {
    const made = await pushView<ExportRow | true>(
      <GenerateDocumentDialog facilityId={facilityId} />,
      'dialog',
    );
    if (!made || made === true) return;
    const line = await exportLine(holders, facilityId, made.export_id);
    if (isPageOnTop(page)) await shareExport(made, line).catch(showErrorSnack);
  }

  return (
    <PageBody onRefresh={history.refetch} wide>
      <ListRow
        leading={<IcRoundInsights />}
        tone="blue"
        title={pickLocalized(
          'Rapport institutionnel (jour, semaine, mois, période)',
          'Institutional report (day, week, month, period)',
        )}
        subtitle={pickLocalized(
          'Chiffres agrégés, comparaison avec la période précédente, synthèse IA vérifiée, PDF et CSV.',
          'Aggregated figures, comparison with previous period, verified AI summary, PDF and CSV.',
        )}
        trailing={<IcRoundChevronRight />}
        onPress={() => void openInstitutionalReport()}
      />
      <SectionTitle title={pickLocalized('Historique des exports', 'Export history')} />
      <AsyncContent
        of={history}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun document généré.', 'No document generated.')}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((row) => (
              <ExportCard key={row.id} facilityId={facilityId} row={row} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <p>
        {pickLocalized(
          "La validation doit être faite par un autre responsable que l'auteur lorsqu'il en existe un.",
          'Validation must be done by a manager other than the author when there is one.',
        )}
      </p>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Générer un document institutionnel', 'Generate an institutional document')}
          icon={<IcRoundPictureAsPdf />}
          onPress={() => void generateFacilityDocument()}
        />
      </BottomBar>
    </PageBody>
  );
}
