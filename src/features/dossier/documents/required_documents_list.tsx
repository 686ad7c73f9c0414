import IcOutlineDescription from '~icons/ic/outline-description';
import IcRoundUploadFile from '~icons/ic/round-upload-file';
import IcRoundVerified from '~icons/ic/round-verified';
import type { RequiredDocumentRow } from '../../../../contract/dossier/documents';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import { useWording, type Wording } from '../../../core/text/wording';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { TonedText } from '../../../core/ui/facts/toned_text';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { LeadDown } from '../../../core/ui/pages/lead_down';
import { ComplianceDocumentSheet } from './compliance_document_sheet';

type Standing = readonly [Wording, Tone];

const standings = new Map<string | null, Standing>([
  [null, [['À déposer', 'To upload'], 'orange']],
  ['SUBMITTED', [['Déposée — en vérification', 'Uploaded — under review'], 'blue']],
  ['ACCEPTED', [['Acceptée', 'Accepted'], 'teal']],
  ['REJECTED', [['Refusée', 'Rejected'], 'red']],
  ['CORRECTIONS_REQUIRED', [['À corriger', 'To be corrected'], 'red']],
]);
const standingOf = (status: string | null): Standing =>
  standings.get(status ?? null) ?? [String(status), 'orange'];

/** Whether it is missing, or has to be replaced. */
const isWanted = ({ status }: RequiredDocumentRow): boolean =>
  status !== 'SUBMITTED' && status !== 'ACCEPTED';

const listId = 'required-documents';

interface RequiredDocumentsListProps {
  documents: readonly RequiredDocumentRow[];
  /** Null for the documents of the signed-in professional. */
  organisationId: string | null;
  /** Nothing can be added while the application is being checked. */
  readOnly: boolean;
  onUploaded: () => void;
}

/** The documents that an application needs, and how far the team has got with each. */
export function RequiredDocumentsList(props: RequiredDocumentsListProps) {
  const { documents, organisationId, readOnly, onUploaded } = props;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const uploadRequiredDocument = async (requirement: RequiredDocumentRow) => {
    const sheet = <ComplianceDocumentSheet requirement={requirement} organisationId={organisationId} />;
    if (!(await pushView<true>(sheet, 'sheet'))) return;
    onUploaded();
    showMessageSnack(
      pickLocalized(
        'Pièce reçue. Il reste à envoyer le dossier pour vérification.',
        'Document received. The file still has to be sent for verification.',
      ),
    );
  };
  return (
    <div id={listId} tabIndex={-1}>
      <Card>
        {documents.map((document) => {
          const { code, label_fr, label_en, status, reason, authority } = document;
          const [standing, tone] = standingOf(status);
          const canUpload = !readOnly && isWanted(document);
          return (
            <ListRow
              key={code}
              tone={tone}
              leading={status === 'ACCEPTED' ? <IcRoundVerified /> : <IcOutlineDescription />}
              title={pickLocalized(label_fr, label_en)}
              subtitle={
                <>
                  <TonedText tone={tone}>{text(standing)}</TonedText>
                  {[reason, authority].map((line) => line && `\n${line}`)}
                </>
              }
              trailing={canUpload && <IcRoundUploadFile style={toneStyle('blue')} aria-hidden="true" />}
              onPress={canUpload ? () => uploadRequiredDocument(document) : undefined}
            />
          );
        })}
      </Card>
    </div>
  );
}

interface WantedDocumentsButtonProps extends Pick<RequiredDocumentsListProps, 'documents'> {
  /** Where they are sent, when that isn't here. */
  sendThem?: () => void;
}

/** Leads to the documents that have to be sent: they stand below a long form, or on another page. */
export function WantedDocumentsButton({ documents, sendThem }: WantedDocumentsButtonProps) {
  const pickLocalized = usePickLocalized();
  const count = documents.filter(isWanted).length;
  if (count === 0) return null;
  const label =
    count === 1
      ? pickLocalized('1 pièce à envoyer', '1 document to send')
      : pickLocalized(`${count} pièces à envoyer`, `${count} documents to send`);
  return sendThem ? (
    <TonalButton icon={<IcRoundUploadFile />} label={label} onPress={sendThem} />
  ) : (
    <LeadDown label={label} to={listId} />
  );
}
