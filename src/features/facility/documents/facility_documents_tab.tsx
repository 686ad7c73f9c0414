import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcRoundUploadFile from '~icons/ic/round-upload-file';
import IcRoundVerified from '~icons/ic/round-verified';
import type { FacilityDocumentRow } from '../../../../contract/facility/documents';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { markPaperLinesRead } from '../../connect/notifications/settled_lines';
import { organisationApplicationsProvider } from '../../dossier/applications';
import { ComplianceDocumentSheet } from '../../dossier/documents/compliance_document_sheet';
import type { FacilityTabProps } from '../console/console_tab';
import { readFacilityAgain } from '../console/facility_reads';
import {
  documentFacts,
  facilityDocumentsProvider,
  facilityDocumentTone,
  isWanted,
} from './facility_documents';

/** The papers that the facility owes, and where each one stands. */
export function FacilityDocumentsTab({ facilityId }: FacilityTabProps) {
  const pickLocalized = usePickLocalized();
  const documents = useQuery(facilityDocumentsProvider(facilityId));
  return (
    <PageBody onRefresh={documents.refetch} wide>
      <p>
        {pickLocalized(
          "Un fichier déposé n'est pas considéré comme authentique : chaque pièce est vérifiée par une personne habilitée.",
          'An uploaded file is not considered authentic: each document is checked by an authorised person.',
        )}
      </p>
      <AsyncContent
        of={documents}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized(
          "Aucune pièce configurée pour ce type d'établissement.",
          'No document configured for this facility type.',
        )}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((document) => (
              <DocumentCard key={document.requirement_code} facilityId={facilityId} document={document} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <p>
        {pickLocalized(
          '* pièce obligatoire. Les rappels avant expiration sont envoyés aux responsables.',
          '* mandatory. Reminders before expiry are sent to managers.',
        )}
      </p>
    </PageBody>
  );
}

/** Once nothing is missing, nobody is asked for it any more. */
async function endRequest(holders: QueryClient, facilityId: string): Promise<void> {
  const documents = await holders.fetchQuery({ ...facilityDocumentsProvider(facilityId), staleTime: 0 });
  if (!documents.some(isWanted)) await markPaperLinesRead(holders, facilityId);
}

function DocumentCard({ facilityId, document }: FacilityTabProps & { document: FacilityDocumentRow }) {
  const { requirement_code: code, label_fr, label_en, has_expiry, mandatory, state } = document;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const canUpload = state !== 'UNDER_REVIEW';
  async function uploadFacilityDocument() {
    const requirement = { code, label_fr, label_en, has_expiry };
    const sheet = <ComplianceDocumentSheet requirement={requirement} organisationId={facilityId} />;
    if (!(await pushView<true>(sheet, 'sheet'))) return;
    void readFacilityAgain(holders, facilityId);
    void endRequest(holders, facilityId).catch(() => {});
    void holders.invalidateQueries(organisationApplicationsProvider);
  }
  return (
    <ListRow
      leading={state === 'ACCEPTED' ? <IcRoundVerified /> : <IcOutlineDescription />}
      tone={facilityDocumentTone(state)}
      title={pickLocalized(label_fr, label_en) + (mandatory ? ' *' : '')}
      subtitle={documentFacts(pickLocalized, document)}
      trailing={canUpload && <IcRoundUploadFile style={toneStyle('blue')} aria-hidden="true" />}
      onPress={canUpload ? () => void uploadFacilityDocument() : undefined}
    />
  );
}
