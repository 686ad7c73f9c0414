import { useQueryClient } from '@tanstack/react-query';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import type { Delivery, PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { localTime, serverNow } from '../../../core/state/server_clock';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { pickInstant } from '../../../core/ui/fields/date_time_pickers';
import { deathNote } from './death_note';
import { withFacts } from './in_words';
import { NewbornFields, newbornProblems, readNewborns } from './newborn_fields';
import { addToRecord, explainPregnancy, idOf, rowsIn } from './pregnancies';
import { type FormOfPregnancyProps, pregnancyForms } from './pregnancy_forms';
import { deliveryModes, newbornSexes, newbornStates } from './pregnancy_words';

const questions = [
  {
    kind: 'own',
    name: 'delivered_at',
    read: textOf,
    view: <DeliveredAtField />,
  },
  {
    kind: 'select',
    name: 'mode',
    label: ['Mode', 'Mode'],
    options: deliveryModes.options,
    assumed: 'VAGINAL',
  },
  { kind: 'text', name: 'mother_outcome', label: ['État de la mère', "Mother's condition"], lines: 2 },
  { kind: 'text', name: 'notes', label: 'Notes', lines: 2 },
  {
    kind: 'own',
    name: 'newborns',
    read: readNewborns,
    problems: newbornProblems,
    view: <NewbornFields />,
  },
  // A child who has lived for an hour has a record; a stillborn one has none.
  deathNote(({ mother_outcome, newborns }) => [
    mother_outcome,
    ...readNewborns(newborns).map(({ state, notes }) => state === 'ALIVE' && notes),
  ]),
  {
    kind: 'note',
    text: [
      'Chaque nouveau-né reçoit son propre dossier, relié à celui de la mère.',
      'Each newborn gets their own record, linked to the mother.',
    ],
  },
  {
    kind: 'note',
    text: [
      "Pour un enfant mort-né, aucun dossier n'est créé : ce que vous écrivez reste dans celui de la mère.",
      "No record is opened for a stillborn child: what you write stays in the mother's.",
    ],
    when: ({ newborns }) => readNewborns(newborns).some(({ state }) => state === 'STILLBORN'),
  },
] as const satisfies Questions;

function DeliveredAtField() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { value, change } = useFormField('delivered_at');
  const deliveredAt = new Date(textOf(value));
  const pick = async () => {
    const picked = await pickInstant(deliveredAt);
    if (picked) change(picked.toISOString());
  };
  return (
    <OutlinedButton
      label={labelled(
        pickLocalized,
        ['Date et heure', 'Date and time'],
        format.dateTime(localTime(deliveredAt)),
      )}
      icon={<IcOutlineSchedule />}
      onPress={pick}
    />
  );
}

const isSame = ({ delivery, newborns }: PregnancySummary, sent: Delivery): boolean =>
  Date.parse(delivery?.delivered_at ?? '') === Date.parse(sent.delivered_at) &&
  delivery?.mode === sent.mode &&
  (delivery.mother_outcome ?? '') === sent.mother_outcome &&
  newborns?.length === sent.newborns.length &&
  newborns.every(({ sex, birth_weight_g }, index) => {
    const child = sent.newborns[index];
    return child?.sex === sex && child.birth_weight_g === birth_weight_g;
  });

type Born = ReturnType<typeof readNewborns>[number];

/** What was seen of a child at her birth; of one who has no record of her own, everything. */
function childInWords(pickLocalized: PickLocalized, child: Born, number: number) {
  const { state, sex, birth_weight_g, apgar_1, apgar_5, notes } = child;
  const name = `${pickLocalized('Nouveau-né', 'Newborn')} ${number}`;
  if (state === 'ALIVE') return [name, notes] as const;
  const facts = [
    newbornStates.label(pickLocalized, state),
    sex !== 'UNDISCLOSED' && newbornSexes.label(pickLocalized, sex),
    birth_weight_g != null && `${birth_weight_g} g`,
    apgar_1 != null && `Apgar ${apgar_1}/${apgar_5 ?? '—'}`,
    notes,
  ];
  return [name, facts.filter(Boolean).join(', ')] as const;
}

/** A birth, with every child; sent twice, twins would be four patients. */
export function DeliveryDialog({ patientId, label, pregnancy, ...kept }: FormOfPregnancyProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const pregnancyId = idOf(pregnancy);
  return (
    <FormDialog
      {...kept}
      stays
      title={pregnancyForms.label(pickLocalized, 'delivery')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      subject={label}
      questions={questions}
      // When the child was born, unless somebody says otherwise.
      today={{ delivered_at: serverNow().toISOString() }}
      explain={explainPregnancy}
      save={async ({ newborns: born, ...answers }, sending) => {
        const delivery: Delivery = {
          ...answers,
          mother_outcome: withFacts(pickLocalized, answers.mother_outcome, [
            ['Notes', answers.notes],
            ...born.map((child, index) => childInWords(pickLocalized, child, index + 1)),
          ]),
          // Each of these becomes a patient.
          newborns: born.flatMap(({ state, ...child }) => (state === 'ALIVE' ? child : [])),
        };
        await addToRecord(
          patientId,
          sending,
          holders,
          {
            rowsOf: rowsIn(pregnancyId, (each) => (each.delivery ? [each] : [])),
            isSame,
            create: (p: Delivery) => callAppRpc('record_delivery', { p_pregnancy: pregnancyId, p }),
          },
          delivery,
        );
        // Each child is a patient of hers now.
        void holders.invalidateQueries(authorisedPatientsProvider);
      }}
    />
  );
}
