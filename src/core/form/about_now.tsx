import { useStore } from 'zustand';
import IcOutlineDelete from '~icons/ic/outline-delete';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import type { JsonMap } from '../backend/json_map';
import { type DatedMoment, momentOf } from '../offline/written_moment';
import { localTime } from '../state/server_clock';
import { usePickLocalized } from '../text/language';
import { useFormat } from '../text/use_format';
import { labelled } from '../text/wording';
import { IconButton } from '../ui/buttons/icon_button';
import { confirmAction } from '../ui/dialogs/confirm_action';
import { InfoNote } from '../ui/facts/info_note';
import { BegunFormRow } from './begun_form_row';
import { useFormMap } from './form_field';
import { beginNow, bringBack, earlierAnswers, lastTyped, noteTyping, typedEarlier } from './typed_earlier';
import type { OfNow } from './use_questions';

/**
 * Above the questions of a form about now: what was written in it at other times, to go on with, and when that was once
 * it stands in the fields. `onChoose` gets what she goes on with.
 */
function Earlier({ onChoose }: { onChoose: (kept: JsonMap) => void }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const form = useFormMap();
  // The list itself stays the same while she types.
  const earlier = useStore(form.state, ({ values }) => values.earlier);
  const since = useStore(form.state, ({ values }) => typedEarlier(values.typedAt));
  const writtenAt = ({ at, ...written }: DatedMoment) =>
    labelled(
      pickLocalized,
      pickLocalized('Écrit', 'Written'),
      format.moment(localTime(momentOf(at, written))),
    );
  const erase = async (answers: JsonMap, text: string) => {
    const title = pickLocalized('Effacer ce que vous aviez écrit ?', 'Erase what you had written?');
    const confirmLabel = pickLocalized('Effacer', 'Erase');
    if (!(await confirmAction({ title, text, confirmLabel, danger: true }))) return;
    const others = earlierAnswers(form.values()).filter((each) => each !== answers);
    form.change({ earlier: others.length > 0 ? others : undefined });
  };
  return (
    <>
      {since && (
        <InfoNote icon={<IcOutlineEditNote />} tone="orange">
          {`${writtenAt(since)}. ${pickLocalized('Pas encore enregistré.', 'Not saved yet.')}`}
        </InfoNote>
      )}
      {earlierAnswers({ earlier }).map((answers) => {
        const typed = lastTyped(answers.typedAt);
        const title = typed ? writtenAt(typed) : '';
        return (
          <BegunFormRow
            key={typed?.own}
            title={title}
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

/**
 * For a form about what happens now. What was typed in it more than a quarter of an hour ago doesn't pass for that: it
 * opens empty, and offers that in a line with its day.
 */
export const aboutNow: OfNow = { begin: beginNow, noteTyping, Earlier };
