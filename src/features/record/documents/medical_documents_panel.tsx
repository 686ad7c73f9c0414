import { useQuery } from '@tanstack/react-query';
import IcOutlineFolder from '~icons/ic/outline-folder';
import IcOutlineImage from '~icons/ic/outline-image';
import IcRoundOpenInNew from '~icons/ic/round-open-in-new';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import IcRoundUploadFile from '~icons/ic/round-upload-file';
import { usePage } from '../../../core/navigation/page_context';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { isPdf, useOpenDocument } from '../../../core/ui/pages/document_view';
import { importMedicalDocument } from './import_document';
import { medicalDocumentsProvider, medicalDocumentTypes } from './medical_documents';

const linkSeconds = 600;

interface MedicalDocumentsPanelProps {
  /** The patient whom a professional looks at; without one it is the signed-in person's own record. */
  patientId?: string;
  name?: string;
  /** The person's own, where it is known. */
  ownPatientId?: string | null;
}

/** What was imported into a record from outside: prescriptions, results, images, certificates. */
export function MedicalDocumentsPanel({ patientId, name, ownPatientId }: MedicalDocumentsPanelProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const page = usePage();
  const documents = useQuery(medicalDocumentsProvider(patientId ?? null));
  const ownerId = patientId ?? ownPatientId;
  const openMedicalDocument = useOpenDocument();

  return (
    <SectionCard
      icon={<IcOutlineFolder />}
      title={pickLocalized(
        'Documents (ordonnances, fiches, imagerie)',
        'Documents (prescriptions, sheets, imaging)',
      )}
    >
      <AsyncContent
        of={documents}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun document importé.', 'No imported document.')}
      >
        {(rows) =>
          rows.map((row) => (
            <ListRow
              key={row.path}
              leading={isPdf(row.path) ? <IcRoundPictureAsPdf /> : <IcOutlineImage />}
              title={row.title}
              subtitle={`${medicalDocumentTypes.label(pickLocalized, row.type)} • ${format.date(row.created_at)}`}
              trailing={<IcRoundOpenInNew aria-hidden="true" />}
              onPress={() =>
                openMedicalDocument(row.title, {
                  bucket: 'medical-documents',
                  path: row.path,
                  seconds: linkSeconds,
                })
              }
            />
          ))
        }
      </AsyncContent>
      <TonalButton
        label={pickLocalized('Importer un PDF ou une image', 'Import a PDF or an image')}
        icon={<IcRoundUploadFile />}
        onPress={
          ownerId
            ? () =>
                importMedicalDocument(pickLocalized, page, {
                  ownerId,
                  patientId: patientId ?? null,
                  name,
                }).catch(showErrorSnack)
            : undefined
        }
      />
    </SectionCard>
  );
}
