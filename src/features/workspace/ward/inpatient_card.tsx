import { useMutation, useQueryClient } from '@tanstack/react-query';
import IcOutlineFolderShared from '~icons/ic/outline-folder-shared';
import IcRoundHealing from '~icons/ic/round-healing';
import IcRoundLogout from '~icons/ic/round-logout';
import IcRoundMoreVert from '~icons/ic/round-more-vert';
import IcRoundWarning from '~icons/ic/round-warning';
import { mayBePregnantAt } from '../../../../contract/maternity/pregnancies';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import { patientLocation } from '../../../core/account/patient_location';
import { callAppRpc } from '../../../core/backend/backend';
import { push, pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { ageInYears } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { ListRow } from '../../../core/ui/lists/list_row';
import type { PageAction } from '../../../core/ui/pages/bar_button';
import { openMenu } from '../../../core/ui/pages/menu_sheet';
import { PatientName, type Unsaved } from '../nursing/patient_name';
import { AlertWhy } from '../tasks/alert_why';
import { alertCenterProvider, alertTone, isGrave } from '../tasks/clinical_alerts';
import { DischargeDialog } from './discharge_dialog';
import { departmentBoardProvider, type WardInpatient } from './ward_board';

interface InpatientCardProps {
  departmentId: string;
  inpatient: WardInpatient;
  /** The gravest of those that nobody has acknowledged. */
  alert: ClinicalAlertRow | undefined;
  /** The same of a child who lies with her. */
  ofNewborn: ClinicalAlertRow | undefined;
  /** What the professional has written at the bed is still on this phone. */
  unsaved: Unsaved | null;
}

/** One patient of the ward, with what the professional can do next for her. */
export function InpatientCard({ departmentId, inpatient, alert, ofNewborn, unsaved }: InpatientCardProps) {
  const { admissionId, patientId, label, ageYears, reason, admittedAt, iHaveAccess } = inpatient;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const readAgain = () =>
    Promise.all([
      holders.invalidateQueries(departmentBoardProvider(departmentId)),
      // Whoever takes part in her care learns at once what is dangerous.
      holders.invalidateQueries(alertCenterProvider),
      holders.invalidateQueries(authorisedPatientsProvider),
    ]);
  const joining = useMutation({
    mutationFn: () => callAppRpc('join_admission_care', { p_admission: admissionId }),
    onError: showErrorSnack,
    onSettled: readAgain,
  });
  const discharge = () =>
    void pushView(
      <DischargeDialog
        {...{ admissionId, patientId }}
        mayHaveNewborns={ageYears == null || mayBePregnantAt(ageYears)}
        label={label}
        hasUnsavedNotes={unsaved != null && !unsaved.isSentAlone}
        send={async (note) => {
          const decision = { p_admission: admissionId, p_status: 'DISCHARGED', p_note: note } as const;
          await callAppRpc('discharge_patient', decision).finally(() => void readAgain());
          showMessageSnack(`${label} • ${pickLocalized('Sortie enregistrée.', 'Discharge saved.')}`);
        }}
      />,
      'dialog',
    );
  const named = ofNewborn && {
    ...ofNewborn,
    why: [ofNewborn.patient, ofNewborn.why].filter(Boolean).join('. '),
  };
  const shown = (alert && isGrave(alert) ? [alert, named] : [named, alert]).filter(
    (each) => each !== undefined,
  );
  const [gravest] = shown;
  const entries: PageAction[] = iHaveAccess
    ? [
        {
          label: pickLocalized('Ouvrir le dossier', 'Open record'),
          icon: <IcOutlineFolderShared />,
          onPress: () => void push(patientLocation(patientId, label)),
        },
        { label: pickLocalized('Sortie', 'Discharge'), icon: <IcRoundLogout />, onPress: discharge },
      ]
    : [
        {
          label: pickLocalized('Prendre en charge', 'Join care'),
          icon: <IcRoundHealing />,
          onPress: joining.mutate,
        },
      ];
  return (
    <WhatAbout value={label}>
      <ListRow
        leading={gravest && <IcRoundWarning aria-hidden="true" />}
        tone={gravest && alertTone(gravest)}
        title={<PatientName label={label} unsaved={unsaved} />}
        isHeading
        subtitle={
          <>
            {shown.map((each) => (
              <AlertWhy key={each.id} alert={each} />
            ))}
            {[ageYears != null && ageInYears(pickLocalized, ageYears), reason, format.date(admittedAt)]
              .filter(Boolean)
              .join(' · ')}
          </>
        }
        action={
          <IconButton
            label="Menu"
            icon={<IcRoundMoreVert />}
            disabled={joining.isPending}
            onPress={() => void openMenu(entries, label)}
          />
        }
      />
    </WhatAbout>
  );
}
