import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import IcRoundPerson from '~icons/ic/round-person';
import IcRoundQuestionMark from '~icons/ic/round-question-mark';
import IcRoundWarning from '~icons/ic/round-warning';
import type { ClinicalAlertRow } from '../../../contract/workspace/alerts';
import type { AuthorisedPatient } from '../../core/account/authorised_patients';
import { keptPatientsProvider } from '../../core/account/kept_patients';
import { patientLocation } from '../../core/account/patient_location';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { ListRow } from '../../core/ui/lists/list_row';
import { RowColumns } from '../../core/ui/lists/row_columns';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { EmptyNote } from '../../core/ui/pages/empty_note';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { PatientName, type Unsaved, useUnsavedBedsides } from '../workspace/nursing/patient_name';
import { AlertWhy } from '../workspace/tasks/alert_why';
import { alertCenterProvider, alertedFirst, alertTone } from '../workspace/tasks/clinical_alerts';
import { MissingAlerts } from '../workspace/tasks/missing_alerts';
import { useClosedWard } from './closed_ward';
import { isChild, patientFacts } from './patient_facts';

/** Everybody whose record the professional may open. */
export function MyPatientsPage() {
  const pickLocalized = usePickLocalized();
  const patients = useQuery(keptPatientsProvider);
  const alerts = useQuery(alertCenterProvider);
  const closedWard = useClosedWard(patients.data?.data.length === 0);
  // Without a network none will come.
  const areAlertsComing = useBriefWait(alerts.isPending && !patients.data?.savedAt);
  return (
    <SimplePage title={pickLocalized('Mes patients', 'My patients')} wide>
      <AsyncContent
        of={areAlertsComing ? { ...patients, data: undefined } : patients}
        isEmpty={({ data }) => data.length === 0}
        empty={pickLocalized('Aucun patient autorisé.', 'No authorised patient.')}
        emptyHint={
          closedWard ??
          pickLocalized(
            "Un patient apparaît ici quand il vous choisit, ou quand il est soigné dans votre service. D'ici là, sa carte vous montre l'essentiel.",
            'Patients appear here when they choose you, or when they are cared for in your department. Until then, their card shows you the essentials.',
          )
        }
        emptyAction={
          <TonalButton
            label={pickLocalized('Lire une carte', 'Read a card')}
            onPress={() => push('/pro/read-card')}
          />
        }
      >
        {({ data, savedAt }) => (
          <>
            <OfflineCopyBanner savedAt={savedAt} busy={patients.isFetching} onRetry={patients.refetch} />
            <MissingAlerts />
            <AlertedPatients all={data} alerts={alerts.data ?? []} />
            <PatientList all={data} />
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface AlertedPatientsProps {
  all: AuthorisedPatient[];
  alerts: ClinicalAlertRow[];
}

/** Who needs to be seen first, and why: a line each, above the whole list. */
const AlertedPatients = ({ all, alerts }: AlertedPatientsProps) =>
  alertedFirst(all, alerts).map(
    ({ patient: { patientId, label }, alert }) =>
      alert && (
        <ListRow
          key={patientId}
          leading={<IcRoundWarning />}
          tone={alertTone(alert)}
          title={label}
          subtitle={<AlertWhy alert={alert} />}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => push(patientLocation(patientId, label))}
        />
      ),
  );

function PatientList({ all }: { all: AuthorisedPatient[] }) {
  const pickLocalized = usePickLocalized();
  const [childrenOnly, setChildrenOnly] = useState(false);
  const unsavedOf = useUnsavedBedsides();
  const children = all.filter(isChild);
  const shown = childrenOnly ? children : all;
  return (
    <>
      <ChoiceChips
        label={pickLocalized('Patients affichés', 'Patients shown')}
        isLabelHidden
        options={[
          { value: 'all', label: pickLocalized('Tous', 'All') },
          {
            value: 'children',
            label: `${pickLocalized('Enfants', 'Children')} (${children.length})`,
            icon: <IcRoundChildCare />,
          },
        ]}
        value={childrenOnly ? 'children' : 'all'}
        onChange={(shown) => setChildrenOnly(shown === 'children')}
      />
      {shown.length === 0 ? (
        <EmptyNote>
          {pickLocalized('Aucun enfant parmi vos patients.', 'No child among your patients.')}
        </EmptyNote>
      ) : (
        <RowColumns>
          {shown.map((patient) => (
            <PatientRow key={patient.patientId} patient={patient} unsaved={unsavedOf(patient.patientId)} />
          ))}
        </RowColumns>
      )}
    </>
  );
}

interface PatientRowProps {
  patient: AuthorisedPatient;
  unsaved: Unsaved | null;
}

function PatientRow({ patient, unsaved }: PatientRowProps) {
  const pickLocalized = usePickLocalized();
  const { patientId, label, provisional } = patient;
  const Mark = provisional ? IcRoundQuestionMark : isChild(patient) ? IcRoundChildCare : IcRoundPerson;
  return (
    <ListRow
      leading={<Mark />}
      title={<PatientName label={label} unsaved={unsaved} />}
      subtitle={patientFacts(pickLocalized, patient)}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => push(patientLocation(patientId, label))}
    />
  );
}
