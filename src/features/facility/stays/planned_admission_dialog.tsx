import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { NewPlannedAdmission, PlannedAdmissionRow } from '../../../../contract/facility/stays';
import { shortestText } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { missingAnswer } from '../../../core/form/form_problems';
import { textOf } from '../../../core/form/text_answer';
import { pushView } from '../../../core/navigation/page_stack';
import { localNow, serverNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { SelectField } from '../../../core/ui/fields/select_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { AboutFacility, useFacilityId } from '../console/about_facility';
import { useFacilityChange } from '../console/facility_reads';
import { facilityServicesProvider } from '../services/facility_services';
import { plannedAdmissionsProvider } from './facility_stays';
import { dayTextFrom, plannableDays, plannedInstant } from './planned_instant';

/** Plans the admission of somebody who is expected. */
export const openPlannedAdmissionForm = (facilityId: string, departmentId: string): void =>
  void pushView(
    <AboutFacility value={facilityId}>
      <PlannedAdmissionDialog facilityId={facilityId} departmentId={departmentId} />
    </AboutFacility>,
    'dialog',
  );

const questions = [
  {
    kind: 'text',
    name: 'patient_label',
    label: [
      'Nom du patient ou référence (sans motif médical)',
      'Patient name or reference (no medical reason)',
    ],
    required: true,
    fewest: shortestText,
    missing: ['Indiquez le nom du patient ou une référence.', 'Enter the patient name or a reference.'],
  },
  {
    kind: 'own',
    name: 'department_id',
    read: textOf,
    view: <ServiceField />,
    problems: ({ department_id }): Problems => (department_id ? {} : { department_id: missingAnswer }),
  },
  { kind: 'date', name: 'day', label: 'Date', required: true, range: plannableDays },
  { kind: 'text', name: 'admin_note', label: ['Note administrative', 'Administrative note'] },
] as const satisfies Questions;

interface PlannedAdmissionDialogProps {
  facilityId: string;
  /** What is chosen at first. */
  departmentId: string;
}

function PlannedAdmissionDialog({ facilityId, departmentId }: PlannedAdmissionDialogProps) {
  const pickLocalized = usePickLocalized();
  const change = useFacilityChange(facilityId);
  const [openedAt] = useState(serverNow);
  const [nextDay] = useState(() => dayTextFrom(localNow(), 1));
  return (
    <FormDialog
      name="planned_admission"
      about={facilityId}
      title={pickLocalized('Admission planifiée', 'Planned admission')}
      saveLabel={pickLocalized('Planifier', 'Plan')}
      questions={questions}
      start={{ department_id: departmentId }}
      today={{ day: nextDay }}
      save={async ({ patient_label, department_id, day, admin_note }, { steps, createOnce }) => {
        // Another try, also after a restart, is about the same hour.
        const planned_for = await steps.once('planned_for', day, () =>
          plannedInstant(day === nextDay ? null : day, openedAt),
        );
        return createOnce(
          {
            list: plannedAdmissionsProvider(facilityId),
            rowsOf: (rows) => rows,
            isSame: (row: PlannedAdmissionRow, sent: NewPlannedAdmission) =>
              row.patient_label === sent.patient_label &&
              Date.parse(row.planned_for) === Date.parse(sent.planned_for),
            create: (p: NewPlannedAdmission) =>
              change(callAppRpc('save_planned_admission', { p_org: facilityId, p_id: null, p })),
          },
          {
            patient_label,
            department_id,
            planned_for,
            admin_note,
          },
        );
      }}
    />
  );
}

/** One of the services that are open. */
function ServiceField() {
  const services = useQuery(facilityServicesProvider(useFacilityId()));
  const { value, error, change } = useFormField('department_id');
  return (
    <AsyncContent name="Services" of={services}>
      {(rows) => (
        <SelectField
          label="Service"
          options={rows
            .filter(({ service_status }) => service_status === 'ACTIVE')
            .map(({ id, name }) => ({ value: id, label: name }))}
          value={textOf(value)}
          onChange={change}
          error={error}
        />
      )}
    </AsyncContent>
  );
}
