import type { StaffDeclarationDetail, StaffMovement } from '../../../../contract/facility/staff_declarations';
import { shortestText } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { showMessageSnack } from '../../../core/navigation/snack';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { engagementRange } from './declaration_questions';
import { declarationStatusLabel, explainStaffRefusal } from './staff_words';

const liesAhead = (day: unknown): boolean => textOf(day) > formatIsoDate(localNow());

const questions = [
  {
    kind: 'date',
    name: 'day',
    label: ['Dernier jour', 'Last day'],
    required: true,
    range: (today: Date) => ({ ...engagementRange(today), first: formatIsoDate(today) }),
  },
  {
    kind: 'note',
    text: [
      'Ce jour devient la fin de sa période. Son accès au service se ferme seul, une semaine après. Pour le fermer plus tôt, enregistrez le départ le jour même.',
      'This day becomes the end of the period. Access to the department closes by itself a week later. To close it earlier, record the departure on the day itself.',
    ],
    when: ({ day }) => liesAhead(day),
  },
  {
    kind: 'note',
    text: [
      "Son accès au service se ferme tout de suite, même pendant sa garde. Un départ ne s'annule pas : il faudrait une nouvelle déclaration.",
      "Access to the department closes at once, even during a shift. A departure can't be undone: a new declaration would be needed.",
    ],
    when: ({ day }) => !liesAhead(day),
  },
  {
    kind: 'text',
    name: 'reason',
    label: [
      'Motif (les accès professionnels sont adaptés automatiquement)',
      'Reason (professional access is adapted automatically)',
    ],
    required: true,
    fewest: shortestText,
    lines: 2,
  },
] as const satisfies Questions;

/** Somebody who works there leaves, today or on a day that is known already. */
export function DepartureDialog({ detail, name }: { detail: StaffDeclarationDetail; name: string }) {
  const { id: p_declaration } = detail;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <FormDialog
      name="staff_departure"
      about={p_declaration}
      title={pickLocalized('Enregistrer le départ', 'Record departure')}
      saveLabel="OK"
      questions={questions}
      start={{ day: formatIsoDate(localNow()) }}
      explain={explainStaffRefusal}
      save={async ({ day, reason }) => {
        if (!liesAhead(day)) {
          await callAppRpc('set_staff_status', { p_declaration, p_status: 'ENDED', p_reason: reason });
          showMessageSnack(`${name} • ${declarationStatusLabel(pickLocalized, 'ENDED')}`);
          return;
        }
        const p: StaffMovement = {
          kind: 'RENEWAL',
          department_id: null,
          function_title: '',
          ends_on: day,
          note: reason,
        };
        await callAppRpc('move_staff', { p_declaration, p });
        showMessageSnack(`${name} • ${pickLocalized('départ le', 'leaves on')} ${format.date(day)}`);
      }}
    >
      <p>{name}</p>
    </FormDialog>
  );
}
