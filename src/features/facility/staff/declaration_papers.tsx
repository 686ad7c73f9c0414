import IcOutlineDescription from '~icons/ic/outline-description';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundInfo from '~icons/ic/round-info';
import IcRoundOpenInNew from '~icons/ic/round-open-in-new';
import IcRoundUploadFile from '~icons/ic/round-upload-file';
import {
  type ChecklistEntry,
  isLacking,
  type StaffDeclarationDetail,
  type StaffDocumentRow,
} from '../../../../contract/facility/staff_declarations';
import { usePage } from '../../../core/navigation/page_context';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { useOpenDocument } from '../../../core/ui/pages/document_view';
import { useReviewPaper } from './paper_review';
import { uploadStaffDocument } from './paper_upload';
import { documentStateColor, documentStateLabel } from './staff_words';

const linkSeconds = 300;

/** What the declaration must carry, and every paper that has been handed in. */
export function DeclarationPapers({ detail }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const { status, can_manage, checklist, documents } = detail;
  const isOpen = status !== 'REJECTED' && status !== 'ENDED';
  const takesPapers = can_manage && isOpen;
  // One that runs out soon is asked for before it closes anything to her.
  const hersToBring =
    !can_manage && isOpen
      ? (checklist ?? []).filter((entry) => isLacking(entry) || entry.state === 'TO_RENEW')
      : [];
  const upload = (entry?: ChecklistEntry) => {
    void uploadStaffDocument(pickLocalized, page, detail, entry).catch(showErrorSnack);
  };
  return (
    <SectionCard
      icon={<IcOutlineDescription />}
      title={pickLocalized('Pièces justificatives', 'Supporting documents')}
    >
      {hersToBring.length > 0 && (
        <InfoNote icon={<IcRoundInfo />} tone="orange">
          {pickLocalized(
            "Remettez ces pièces à l'établissement.",
            'Hand these documents in at the facility.',
          )}
          <div>{hersToBring.map((entry) => pickLocalized(entry.label_fr, entry.label_en)).join(' • ')}</div>
        </InfoNote>
      )}
      {checklist?.map((entry) => (
        <RequiredPaper
          key={entry.requirement_id}
          entry={entry}
          onUpload={
            takesPapers && entry.state !== 'ACCEPTED' && entry.state !== 'TO_VERIFY'
              ? () => upload(entry)
              : undefined
          }
        />
      ))}
      {!checklist?.length && <p>{pickLocalized('Aucune pièce configurée.', 'No document configured.')}</p>}
      {takesPapers && (
        <TonalButton
          label={pickLocalized('Autre pièce', 'Other document')}
          icon={<IcRoundAdd />}
          onPress={() => upload()}
        />
      )}
      {documents?.map((paper) => (
        <UploadedPaper key={paper.id} paper={paper} canReview={can_manage} />
      ))}
    </SectionCard>
  );
}

function RequiredPaper({ entry, onUpload }: { entry: ChecklistEntry; onUpload?: () => void }) {
  const pickLocalized = usePickLocalized();
  const { mandatory, state, legal_status, internal, expires_on, review_note } = entry;
  const label = pickLocalized(entry.label_fr, entry.label_en);
  return (
    <ListRow
      leading={<IcOutlineDescription />}
      tone={documentStateColor(state)}
      title={mandatory ? `${label} *` : label}
      subtitle={[
        documentStateLabel(pickLocalized, state),
        legal_status === 'TO_CONFIRM' && pickLocalized('exigence à confirmer', 'requirement to confirm'),
        internal && pickLocalized('règle interne', 'internal rule'),
        expires_on && `${pickLocalized('expire', 'expires')} ${expires_on}`,
        review_note,
      ]
        .filter(Boolean)
        .join(' • ')}
      action={
        onUpload && (
          <IconButton
            label={pickLocalized('Déposer', 'Upload')}
            icon={<IcRoundUploadFile />}
            onPress={onUpload}
          />
        )
      }
    />
  );
}

function UploadedPaper({ paper, canReview }: { paper: StaffDocumentRow; canReview: boolean }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const openStaffDocument = useOpenDocument();
  const reviewDocument = useReviewPaper();
  const { label, reference, status, uploaded_at, uploaded_by, reviewed_by, review_note, file_path } = paper;
  const isWaiting = canReview && status === 'TO_VERIFY';
  return (
    <ListRow
      title={[label, reference].filter(Boolean).join(' • ')}
      subtitle={[
        documentStateLabel(pickLocalized, status),
        `${pickLocalized('déposé', 'uploaded')} ${format.date(uploaded_at)} ${pickLocalized('par', 'by')} ${uploaded_by ?? ''}`,
        reviewed_by && `${pickLocalized('contrôlé par', 'reviewed by')} ${reviewed_by}`,
        review_note,
      ]
        .filter(Boolean)
        .join(' • ')}
      trailing={!isWaiting && <IcRoundOpenInNew aria-hidden="true" />}
      action={
        isWaiting && (
          <TextButton label={pickLocalized('Contrôler', 'Review')} onPress={() => reviewDocument(paper)} />
        )
      }
      onPress={() =>
        openStaffDocument(label, { bucket: 'staff-documents', path: file_path, seconds: linkSeconds })
      }
    />
  );
}
