import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundAddAPhoto from '~icons/ic/round-add-a-photo';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundInfo from '~icons/ic/round-info';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { useOnboardingState } from '../../core/account/onboarding';
import { push, pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import { OwnRecord } from '../../core/ui/pages/own_record';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { NewPhotoCaseSheet } from './new_photo_case_sheet';
import { myPhotoCasesProvider, type PhotoCase, photoCases } from './photo_cases';
import { photoAreas, photoCaseStatuses, photoCountText, placeText } from './photo_words';

/** What a patient has shown to doctors, and the way to show something new. */
export function MedicalPhotosPage() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const patientId = useOnboardingState()?.patientId ?? null;
  const cases = useQuery(myPhotoCasesProvider(patientId));

  const hasChildren = !!useQuery(keptFamilyProvider).data?.data.length;

  async function openCase(id: string) {
    await push(`/photos/${id}`);
    void holders.invalidateQueries(photoCases);
  }

  async function startCase() {
    const id = await pushView<string | true>(<NewPhotoCaseSheet patientId={patientId} />, 'sheet');
    if (typeof id === 'string') await openCase(id);
  }

  return (
    <SimplePage title={pickLocalized('Photos médicales', 'Medical photos')} onRefresh={cases.refetch}>
      <OwnRecord>
        <OfflineCopyBanner
          savedAt={cases.data?.savedAt ?? null}
          busy={cases.isFetching}
          onRetry={cases.refetch}
        />
        <InfoNote icon={<IcRoundInfo />} tone="blue">
          {pickLocalized(
            "Photographiez une lésion de peau, une plaie, un œil… et envoyez-la à un médecin de votre équipe de soins. Refaites une photo plus tard pour suivre l'évolution.",
            'Photograph a skin lesion, a wound, an eye… and send it to a doctor in your care team. Take another photo later to follow changes.',
          )}
        </InfoNote>
        {hasChildren && (
          <InfoNote icon={<IcRoundInfo />} tone="orange">
            {pickLocalized(
              'Ces photos vont dans votre propre dossier. Pour un enfant, écrivez à son médecin et joignez des photos.',
              'These photos go to your own record. For a child, write to their doctor and attach pictures.',
            )}
          </InfoNote>
        )}
        <AsyncContent
          of={cases}
          isEmpty={({ data }) => data.length === 0}
          empty={pickLocalized(
            'Aucun dossier-photo. Touchez « Nouvelle photo médicale » pour commencer.',
            'No photo case yet. Tap “New medical photo” to start.',
          )}
        >
          {({ data }) =>
            data.map((photoCase) => (
              <CaseRow key={photoCase.id} of={photoCase} onPress={() => openCase(photoCase.id)} />
            ))
          }
        </AsyncContent>
        <BottomBar>
          <PrimaryButton
            label={pickLocalized('Nouvelle photo médicale', 'New medical photo')}
            icon={<IcRoundAddAPhoto />}
            onPress={startCase}
          />
        </BottomBar>
      </OwnRecord>
    </SimplePage>
  );
}

function CaseRow({ of: photoCase, onPress }: { of: PhotoCase; onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { area, body_site, status, clinical_photos, created_at } = photoCase;
  return (
    <ListRow
      leading={photoAreas.icon(area)}
      tone={photoCaseStatuses.tone(status)}
      title={placeText(pickLocalized, area, body_site)}
      subtitle={[
        photoCaseStatuses.label(pickLocalized, status),
        photoCountText(pickLocalized, clinical_photos.length),
        format.date(created_at),
      ].join(' · ')}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={onPress}
    />
  );
}
