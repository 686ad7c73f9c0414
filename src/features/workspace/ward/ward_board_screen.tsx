import { useQuery } from '@tanstack/react-query';
import IcOutlineHotel from '~icons/ic/outline-hotel';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { toAppError } from '../../../core/errors/app_error';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useBriefWait } from '../../../core/ui/pages/use_brief_wait';
import { useUnsavedBedsides } from '../nursing/patient_name';
import { alertCenterProvider } from '../tasks/clinical_alerts';
import { MissingAlerts } from '../tasks/missing_alerts';
import { alertedBeds } from './alerted_beds';
import { openCapacityForm } from './capacity_dialog';
import { InpatientCard } from './inpatient_card';
import { departmentBoardProvider } from './ward_board';

/** Who lies in one department of a hospital. */
export function WardBoardScreen({ departmentId }: { departmentId: string }) {
  const pickLocalized = usePickLocalized();
  const board = useQuery(departmentBoardProvider(departmentId));
  const alerts = useQuery(alertCenterProvider);
  const areAlertsComing = useBriefWait(alerts.isPending);
  const { data: access } = useQuery(workspaceAccessProvider);
  const department = access?.departments.find((each) => each.departmentId === departmentId);
  const unsavedOf = useUnsavedBedsides();
  const isClosedToHer =
    access !== undefined &&
    !department &&
    board.error != null &&
    toAppError(board.error).kind === 'forbidden';
  return (
    <SimplePage
      title={pickLocalized('Tableau du service', 'Ward board')}
      subtitle={department?.name}
      onRefresh={() => Promise.all([board.refetch(), alerts.refetch()])}
      wide
    >
      <AsyncContent
        failure={
          isClosedToHer
            ? pickLocalized(
                "Ce service ne vous est plus ouvert. Si c'est une erreur, parlez-en à l'établissement.",
                'This department is no longer open to you. If that is a mistake, tell the facility.',
              )
            : undefined
        }
        of={areAlertsComing ? { ...board, data: undefined } : board}
        isEmpty={({ inpatients }) => inpatients.length === 0}
        empty={pickLocalized(
          'Aucun patient hospitalisé dans ce service.',
          'No inpatient in this department.',
        )}
        emptyHint={pickLocalized(
          "Le gestionnaire planifie l'admission, puis touche « Patient arrivé » : un soignant accepte le patient dans « Mes tâches ». Les secours n'amènent quelqu'un que si un service a déclaré ses lits libres.",
          'The manager plans the admission, then presses “Patient arrived”: a clinician accepts the patient in “My tasks”. Responders only bring people once a department has reported its free beds.',
        )}
      >
        {({ inpatients, savedAt }) => (
          <>
            <OfflineCopyBanner savedAt={savedAt} busy={board.isFetching} onRetry={board.refetch} />
            <MissingAlerts />
            <CardColumns inRows>
              {alertedBeds(inpatients, alerts.data ?? []).map(({ inpatient, alert, ofNewborn }) => (
                <InpatientCard
                  key={inpatient.admissionId}
                  departmentId={departmentId}
                  inpatient={inpatient}
                  alert={alert}
                  ofNewborn={ofNewborn}
                  unsaved={unsavedOf(inpatient.patientId)}
                />
              ))}
            </CardColumns>
          </>
        )}
      </AsyncContent>
      {!isClosedToHer && (
        <BottomBar>
          <OutlinedButton
            label={pickLocalized('Déclarer la capacité', 'Report capacity')}
            icon={<IcOutlineHotel />}
            onPress={() => openCapacityForm(departmentId)}
          />
        </BottomBar>
      )}
    </SimplePage>
  );
}
