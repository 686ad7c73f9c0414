import { useQuery } from '@tanstack/react-query';
import { isTraining } from '../../../../contract/facility/staff';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import type { OwnItem } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { SelectField } from '../../../core/ui/fields/select_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { facilityServicesProvider, facilitySupervisorsProvider } from '../services/facility_services';

/** Stands in the list for nobody and nowhere. */
const none = 'none';

export const chosenId = (value: unknown): string | null => {
  const id = textOf(value);
  return id === none ? null : id || null;
};

/** The facility whose departments and colleagues a form offers; its page answers it. */
export const facilityItem = {
  kind: 'own',
  name: 'facilityId',
  read: textOf,
  view: null,
} as const satisfies OwnItem;

const useFacilityOfForm = () => useFormResult((values) => textOf(values.facilityId));

function useDepartments() {
  const facilityId = useFacilityOfForm();
  return useQuery({ ...facilityServicesProvider(facilityId), enabled: facilityId !== '' });
}

const useIsTraining = () =>
  useFormResult(({ category, relation_type }) => isTraining(category, relation_type));

export function DepartmentField() {
  const pickLocalized = usePickLocalized();
  const choices = useDepartments();
  const isForTrainee = useIsTraining();
  const { value, change } = useFormField('department_id');
  return (
    <AsyncContent name={pickLocalized('Services', 'Departments')} of={choices}>
      {(departments) => {
        const isOffered = departments.some(({ id }) => id === value);
        return (
          <SelectField
            label={
              isForTrainee
                ? pickLocalized("Service d'affectation *", 'Assigned department *')
                : pickLocalized('Service de rattachement', 'Department')
            }
            options={[
              { value: none, label: pickLocalized('— Aucun —', '— None —') },
              ...departments.map(({ id, name }) => ({ value: id, label: name })),
            ]}
            value={isOffered ? textOf(value) : none}
            onChange={change}
          />
        );
      }}
    </AsyncContent>
  );
}

export function SupervisorField() {
  const pickLocalized = usePickLocalized();
  const facilityId = useFacilityOfForm();
  const choices = useQuery({ ...facilitySupervisorsProvider(facilityId), enabled: facilityId !== '' });
  const { value, change } = useFormField('supervisor_user_id');
  return (
    <AsyncContent name={pickLocalized('Superviseurs', 'Supervisors')} of={choices}>
      {(supervisors) => {
        const isOffered = supervisors.some(({ user_id }) => user_id === value);
        return (
          <SelectField
            label={pickLocalized('Superviseur responsable *', 'Responsible supervisor *')}
            options={[
              { value: none, label: pickLocalized('— Choisir —', '— Choose —') },
              ...supervisors.map(({ user_id, name }) => ({ value: user_id, label: name })),
            ]}
            value={isOffered ? textOf(value) : none}
            onChange={change}
          />
        );
      }}
    </AsyncContent>
  );
}

/** Where somebody is moved to: any department but her own. */
export function NewDepartmentField() {
  const pickLocalized = usePickLocalized();
  const choices = useDepartments();
  const present = useFormResult((values) => textOf(values.presentDepartmentId));
  const { value, error, change } = useFormField('department_id');
  return (
    <AsyncContent
      name={pickLocalized('Services', 'Departments')}
      of={choices}
      isEmpty={(departments) => departments.every(({ id }) => id === present)}
      empty={pickLocalized('Aucun autre service.', 'No other department.')}
    >
      {(departments) => (
        <SelectField
          label={pickLocalized('Nouveau service', 'New department')}
          required
          error={error}
          options={departments
            .filter(({ id }) => id !== present)
            .map(({ id, name }) => ({ value: id, label: name }))}
          value={textOf(value) || null}
          onChange={change}
        />
      )}
    </AsyncContent>
  );
}
