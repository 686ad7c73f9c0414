import { useEffect, useReducer, useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineDelete from '~icons/ic/outline-delete';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import type { JsonMap } from '../backend/json_map';
import { type DatedMoment, momentOf } from '../offline/written_moment';
import { onResume } from '../platform/app_lifecycle';
import { localTime } from '../state/server_clock';
import { usePickLocalized } from '../text/language';
import { useFormat } from '../text/use_format';
import { labelled, useWording, type Wording } from '../text/wording';
import { IconButton } from '../ui/buttons/icon_button';
import { confirmAction } from '../ui/dialogs/confirm_action';
import { InfoNote } from '../ui/facts/info_note';
import { BegunFormRow, notSaved } from './begun_form_row';
import { useFormMap } from './form_field';
import { bringBack, earlierAnswers, lastTyped, typedEarlier } from './typed_earlier';

/** Nobody knows whether a try without an answer has arrived. */
const stateOf = ({ tries }: JsonMap): Wording =>
  tries
    ? [
        "Peut-être déjà enregistré : la réponse s'est perdue.",
        'It may have been saved already: the answer was lost.',
      ]
    : notSaved;

/**
 * Above the questions: when what stands in the fields was written, where that is a while ago, and what was put aside to go
 * on with. `onChoose` gets what she goes on with.
 */
export function WrittenEarlier({ onChoose }: { onChoose: (kept: JsonMap) => void }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const form = useFormMap();
  // The list itself stays the same while she types.
  const earlier = useStore(form.state, ({ values }) => values.earlier);
  // Whoever writes for long isn't told so meanwhile.
  const [begunEarlier] = useState(() => typedEarlier({ begun: form.values().begun }));
  // What was typed before the screen went dark may be old by now.
  const [, lookAgain] = useReducer((times: number) => times + 1, 0);
  useEffect(() => onResume(lookAgain), []);
  const since = useStore(form.state, ({ values: { typedAt } }) =>
    typedAt ? typedEarlier(typedAt) : begunEarlier,
  );
  const writtenAt = (moment: DatedMoment | undefined) =>
    moment
      ? labelled(
          pickLocalized,
          pickLocalized('Écrit', 'Written'),
          format.moment(localTime(momentOf(moment.at, moment))),
        )
      : pickLocalized('Écrit plus tôt', 'Written earlier');
  const erase = async (answers: JsonMap, written: string) => {
    const title = pickLocalized('Effacer ce que vous aviez écrit ?', 'Erase what you had written?');
    const confirmLabel = pickLocalized('Effacer', 'Erase');
    if (!(await confirmAction({ title, text: written, confirmLabel, danger: true }))) return;
    const others = earlierAnswers(form.values()).filter((each) => each !== answers);
    form.change({ earlier: others.length > 0 ? others : undefined });
  };
  return (
    <>
      {since && (
        <InfoNote icon={<IcOutlineEditNote />} tone="orange">
          {`${writtenAt(since)}. ${text(stateOf(form.values()))}`}
        </InfoNote>
      )}
      {earlierAnswers({ earlier }).map((answers) => {
        const typed = lastTyped(answers.typedAt);
        const title = writtenAt(typed);
        return (
          <BegunFormRow
            key={typed?.own}
            title={title}
            state={stateOf(answers)}
            onPress={() => onChoose(bringBack(form, answers))}
            action={
              <IconButton
                label={pickLocalized('Effacer', 'Erase')}
                icon={<IcOutlineDelete />}
                onPress={() => void erase(answers, title)}
              />
            }
          />
        );
      })}
    </>
  );
}
