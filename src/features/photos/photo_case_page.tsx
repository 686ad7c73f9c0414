import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundFolderShared from '~icons/ic/round-folder-shared';
import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import { patientLocation } from '../../core/account/patient_location';
import { useWhileOpen } from '../../core/navigation/page_context';
import { push } from '../../core/navigation/page_stack';
import { isNetworkFailure } from '../../core/offline/kept_copy';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionCard } from '../../core/ui/lists/section_card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { photoBucket } from './case_photo_file';
import { CasePhotos } from './case_photos';
import { OpinionForm } from './opinion_form';
import { PatientSteps } from './patient_steps';
import styles from './photo_case_page.module.css';
import { listedCase, type PhotoCase, photoCaseProvider, photoCasesToReviewProvider } from './photo_cases';
import { photoAreas, photoCaseStatuses, placeText } from './photo_words';
import { WaitingPhotos } from './waiting_photos';

interface PhotoCasePageProps {
  caseId: string;
  /** She is the doctor whose opinion is asked for, not the patient. */
  isReviewer?: boolean;
}

/** A case that a doctor is refused, or has left, isn't shown from memory either. */
function useReadCase(caseId: string, isReviewer: boolean) {
  const holders = useQueryClient();
  const { queryKey, ...options } = photoCaseProvider(caseId, isReviewer);
  const read = useQuery({ queryKey, ...options });
  useWhileOpen(() => () => {
    if (isReviewer) for (const key of [queryKey, [photoBucket]]) holders.removeQueries({ queryKey: key });
  });
  const isRefused = read.error != null && !isNetworkFailure(read.error);
  if (isRefused || isReviewer) return { ...read, data: isRefused ? undefined : read.data };
  return { ...read, data: read.data ?? listedCase(holders, caseId) };
}

/** One problem with its photos, for the patient and for the doctor. */
export function PhotoCasePage({ caseId, isReviewer = false }: PhotoCasePageProps) {
  const pickLocalized = usePickLocalized();
  const read = useReadCase(caseId, isReviewer);
  const sent = useQuery({ ...photoCasesToReviewProvider, enabled: isReviewer }).data;
  const name = sent?.find(({ case_id }) => case_id === caseId)?.patient_name;
  return (
    <SimplePage
      title={pickLocalized('Photos médicales', 'Medical photos')}
      // Whose photos they are stays in sight.
      subtitle={name}
      onRefresh={read.refetch}
    >
      <AsyncContent of={read}>
        {({ data: photoCase, savedAt }) => (
          <>
            <OfflineCopyBanner savedAt={savedAt} busy={read.isFetching} onRetry={read.refetch} />
            <ListRow
              leading={photoAreas.icon(photoCase.area)}
              tone={photoCaseStatuses.tone(photoCase.status)}
              title={placeText(pickLocalized, photoCase.area, photoCase.body_site)}
              subtitle={
                <>
                  {photoCaseStatuses.label(pickLocalized, photoCase.status)}
                  {!isReviewer && <Unseen of={photoCase} />}
                  {photoCase.description && <span className={styles.written}>{photoCase.description}</span>}
                </>
              }
            />
            <CasePhotos of={photoCase} />
            {!isReviewer && <WaitingPhotos of={photoCase} />}
            {isReviewer || photoCase.status === 'CLOSED' ? (
              <Opinion of={photoCase} />
            ) : (
              <PatientSteps of={photoCase}>
                <Opinion of={photoCase} />
              </PatientSteps>
            )}
            {isReviewer && photoCase.status === 'AWAITING_REVIEW' && <OpinionForm of={photoCase} />}
            <p className={styles.note}>
              {pickLocalized(
                "Aucune analyse automatique n'est faite sur vos photos : seul le médecin choisi les examine, et chaque consultation est enregistrée.",
                'No automatic analysis is made on your photos: only the chosen doctor reviews them, and every access is recorded.',
              )}
            </p>
            {/* What the photos call for, such as a prescription, is written there. */}
            {isReviewer && (
              <OutlinedButton
                label={pickLocalized('Ouvrir le dossier', 'Open record')}
                icon={<IcRoundFolderShared />}
                onPress={() => push(patientLocation(photoCase.patient_id, name ?? ''))}
              />
            )}
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

/** Whoever has taken a photo may take it for sent. */
function Unseen({ of: { status, clinical_photos, reviewed_at } }: { of: PhotoCase }) {
  const pickLocalized = usePickLocalized();
  const latest = clinical_photos.at(-1)?.taken_at;
  if (latest === undefined) return null;
  const isNew = status === 'REVIEWED' && reviewed_at != null && Date.parse(latest) > Date.parse(reviewed_at);
  if (status !== 'OPEN' && !isNew) return null;
  return (
    <strong className={styles.written}>
      {isNew
        ? pickLocalized(
            "Aucun médecin n'a vu les photos ajoutées depuis cet avis.",
            'No doctor has seen the photos that were added since this opinion.',
          )
        : pickLocalized(
            "Aucun médecin n'a ces photos pour l'instant.",
            'No doctor has these photos for now.',
          )}
    </strong>
  );
}

function Opinion({ of: { review_note, reviewed_at } }: { of: PhotoCase }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  if (review_note == null) return null;
  return (
    <SectionCard
      icon={<IcRoundMedicalServices />}
      title={pickLocalized('Avis du médecin', "Doctor's opinion")}
    >
      <div>
        {reviewed_at && <p className={styles.note}>{format.date(reviewed_at)}</p>}
        <p className={styles.written}>{review_note}</p>
      </div>
    </SectionCard>
  );
}
