import type { MovementKind, StaffDeclarationDetail } from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { CodeOptions, Questions } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { missingAnswer } from '../../../core/form/form_problems';
import { textOf } from '../../../core/form/text_answer';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { engagementRange } from './declaration_questions';
import { chosenId, facilityItem, NewDepartmentField } from './staff_choice_fields';
import { explainStaffRefusal, movementKinds } from './staff_words';

const { ASSIGNMENT: _, ...kinds } = movementKinds.options;

const renewalRange = (today: Date) => ({ ...engagementRange(today), first: formatIsoDate(today) });

const isTransfer = (kind: unknown) => (textOf(kind) || 'TRANSFER') === 'TRANSFER';

/** Whoever is there to learn leaves one day; everybody else may stay without an end. */
const questionsAbout = (isTrainee: boolean) =>
  [
    facilityItem,
    { kind: 'own', name: 'presentDepartmentId', view: null },
    {
      kind: 'select',
      name: 'kind',
      label: ['Mouvement', 'Movement'],
      options: kinds satisfies CodeOptions & Record<MovementKind, unknown>,
      assumed: 'TRANSFER',
    },
    {
      kind: 'own',
      name: 'department_id',
      read: chosenId,
      view: <NewDepartmentField />,
      when: ({ kind }) => isTransfer(kind),
      problems: ({ department_id }): Problems =>
        chosenId(department_id) ? {} : { department_id: missingAnswer },
    },
    {
      kind: 'text',
      name: 'function_title',
      label: ['Nouvelle fonction', 'New function'],
      required: true,
      when: ({ kind }) => kind === 'FUNCTION_CHANGE',
    },
    {
      kind: 'date',
      name: 'ends_on',
      label: ['Nouvelle date de fin', 'New end date'],
      required: isTrainee,
      note: isTrainee ? undefined : (['Vide : sans date de fin.', 'Empty: without an end.'] as const),
      range: renewalRange,
      when: ({ kind }) => kind === 'RENEWAL',
    },
    { kind: 'text', name: 'note', label: 'Justification' },
  ] as const satisfies Questions;

/** Another department, function or end for somebody who works there. */
export function MovementDialog({ detail, name }: { detail: StaffDeclarationDetail; name: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="staff_movement"
      about={detail.id}
      title={pickLocalized('Mouvement', 'Movement')}
      saveLabel="OK"
      questions={questionsAbout(detail.in_training)}
      start={{ facilityId: detail.org_id, presentDepartmentId: detail.department_id }}
      explain={explainStaffRefusal}
      save={({ kind, department_id, function_title, ends_on, note }) =>
        callAppRpc('move_staff', {
          p_declaration: detail.id,
          p: { kind, department_id, function_title: function_title ?? '', ends_on, note },
        })
      }
    >
      <p>{name}</p>
    </FormDialog>
  );
}
