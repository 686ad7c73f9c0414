import { useQuery } from '@tanstack/react-query';
import IcOutlineHotel from '~icons/ic/outline-hotel';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useUnsavedBedsides } from '../nursing/patient_name';
import { openCapacityForm } from './capacity_dialog';
import { InpatientCard } from './inpatient_card';
import { departmentBoardProvider } from './ward_board';

/** Who lies in one department of a hospital. */
export function WardBoardScreen({ departmentId }: { departmentId: string }) {
  const pickLocalized = usePickLocalized();
  const board = useQuery(departmentBoardProvider(departmentId));
  const isUnsaved = useUnsavedBedsides();
  return (
    <SimplePage
      title={pickLocalized('Tableau du service', 'Ward board')}
      onRefresh={() => board.refetch()}
      wide
    >
      <AsyncContent
        of={board}
        isEmpty={({ inpatients }) => inpatients.length === 0}
        empty={pickLocalized(
          'Aucun patient hospitalisé dans ce service.',
          'No inpatient in this department.',
        )}
      >
        {({ inpatients, savedAt }) => (
          <>
            <OfflineCopyBanner savedAt={savedAt} busy={board.isFetching} onRetry={board.refetch} />
            <CardColumns>
              {inpatients.map((inpatient) => (
                <InpatientCard
                  key={inpatient.admissionId}
                  departmentId={departmentId}
                  inpatient={inpatient}
                  isUnsaved={isUnsaved(inpatient.patientId)}
                />
              ))}
            </CardColumns>
          </>
        )}
      </AsyncContent>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Déclarer la capacité', 'Report capacity')}
          icon={<IcOutlineHotel />}
          onPress={() => openCapacityForm(departmentId)}
        />
      </BottomBar>
    </SimplePage>
  );
}
