import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import IcRoundDownload from '~icons/ic/round-download';
import type { HandoffRow, HandoffSection } from '../../../../contract/workspace/nursing';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce, type OpenTries } from '../../../core/backend/create_once';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { failureSentence } from '../../../core/errors/refusal';
import { type FormMap, mapAt } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { untilKept } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { Form } from '../../../core/ui/fields/form';
import { type TextControl, TextField } from '../../../core/ui/fields/text_field';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { useWork } from '../../../core/ui/pages/use_work';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { changeNotes } from './bedside_notes';
import { EarlierHandoffs, LastHandoff } from './earlier_handoffs';
import {
  filledSections,
  type HandoffTexts,
  handoffSections,
  handoffsProvider,
  isSameHandoff,
  prefilled,
  sectionKeys,
  writtenTexts,
} from './handoffs';
import styles from './nursing.module.css';
import { draftOwner, keepOwnDraft } from './own_draft';
import { tellAbout } from './tell_about';

const periods = ['8', '12', '24'] as const;

interface SentHandoff {
  texts: HandoffTexts;
  isValidated: boolean;
  period: number;
}

interface HandoffTabProps {
  patientId: string;
  label: string;
  notes: FormMap;
  /** Told what has been saved, so that nobody is asked about it. */
  markSaved: (answers: JsonMap) => void;
}

/** Where a nurse writes what those who take over have to know. */
export function HandoffTab({ patientId, label, notes, markSaved }: HandoffTabProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const page = usePage();
  const [hours, setHours] = useState<(typeof periods)[number]>('12');
  const [isFilled, setFilled] = useState(false);
  const observed = useRef<TextControl>(null);
  const work = useWork();
  const written = () => mapAt(notes.values(), ['handoff']);
  // Whoever has begun goes on writing; others read first what was handed over to them.
  const [isBegun] = useState(() => sectionKeys.some((key) => textOf(written()[key]) !== ''));

  async function send({ texts, isValidated, period }: SentHandoff) {
    const id = await callAppRpc('save_handoff', {
      p_id: textOf(written().id) || null,
      p_patient: patientId,
      p_content: texts,
      p_validate: isValidated,
      p_hours: period,
      p_ai: false,
    });
    changeNotes(notes, 'handoff', { id });
  }

  const [sendOnce] = useState(() =>
    createOnce({
      holders,
      list: handoffsProvider(patientId),
      rowsOf: (rows) => rows,
      isSame: isSameHandoff,
      create: send,
      // It outlives a reload, as the texts do.
      memory: {
        read: () => (written().tries ?? null) as OpenTries<HandoffRow, SentHandoff> | null,
        write(tries) {
          changeNotes(notes, 'handoff', { tries });
          return untilKept();
        },
      },
    }),
  );

  async function saveHandoff(isValidated: boolean) {
    const owner = draftOwner(patientId);
    const tell = tellAbout(label, page);
    const { id, tries } = written();
    // A draft that the backend knows can be written over as often as needed.
    const isKnownDraft = !isValidated && Boolean(id) && !tries;
    const handoff = { texts: writtenTexts(written()), isValidated, period: Number(hours) };
    try {
      await (isKnownDraft ? send(handoff) : sendOnce(handoff));
    } catch (failure) {
      // Validated meanwhile, it takes no changes: what she has written since becomes a hand-over of its own.
      if (['savedWithoutChanges', 'forbidden'].includes(toAppError(failure).kind)) {
        changeNotes(notes, 'handoff', { id: undefined, tries: null });
      }
      throw failure;
    }
    if (isValidated) notes.change({ handoff: undefined });
    markSaved({ handoff: notes.values().handoff });
    // Without it the draft is still in the list.
    void keepOwnDraft(owner, isValidated ? null : written()).catch(() => {});
    void holders.invalidateQueries(handoffsProvider(patientId));
    tell(
      isValidated
        ? pickLocalized('Transmission validée.', 'Handoff validated.')
        : pickLocalized('Brouillon enregistré.', 'Draft saved.'),
    );
  }

  const validate = () =>
    confirmAction({
      title: pickLocalized('Valider la transmission ?', 'Validate the handoff?'),
      text: pickLocalized(
        "Vous confirmez l'avoir relue. Une transmission validée ne se modifie plus.",
        'You confirm you reviewed it. A validated handoff can no longer be edited.',
      ),
      confirmLabel: pickLocalized('Valider', 'Validate'),
      act: () => saveHandoff(true),
    });

  /** Fills in what is empty, and replaces her own words only when she says so. */
  async function prefillHandoff() {
    const news: Partial<ReturnType<typeof prefilled>> = {};
    await work.run(async () => {
      const found = await callAppRpc('handoff_prefill', { p_patient: patientId, p_hours: Number(hours) });
      Object.assign(news, prefilled(writtenTexts(written()), filledSections(found)));
    });
    const { added, replaced } = news;
    if (!added || !replaced) return;
    changeNotes(notes, 'handoff', added);
    const names = Object.keys(replaced).map((key) => handoffSections.label(pickLocalized, key));
    const mayReplace =
      names.length > 0 &&
      (await confirmAction({
        title: pickLocalized('Remplacer ce que vous avez écrit ?', 'Replace what you have written?'),
        text: names.join(', '),
        confirmLabel: pickLocalized('Remplacer', 'Replace'),
        cancelLabel: pickLocalized('Garder mon texte', 'Keep my text'),
      }));
    if (mayReplace) changeNotes(notes, 'handoff', replaced);
    setFilled(true);
  }

  // How the patient is, the record can't tell: that is hers to write now.
  useEffect(() => {
    if (isFilled) observed.current?.focus();
    setFilled(false);
  }, [isFilled]);

  return (
    <PageBody wide>
      {!isBegun && <LastHandoff patientId={patientId} />}
      <div className={styles.handoff}>
        <Form busy={work.isBusy} onSubmit={() => {}}>
          <ChoiceChips
            label={pickLocalized('Période', 'Period')}
            options={periods.map((value) => ({ value, label: `${value} h` }))}
            value={hours}
            onChange={setHours}
          />
          <div className={buttons.pair}>
            <OutlinedButton
              label={pickLocalized('Préremplir avec le dossier', 'Prefill from record')}
              icon={<IcRoundDownload />}
              busy={work.isBusy}
              onPress={prefillHandoff}
            />
            <AiHelpButton
              task="NURSING_HANDOFF"
              patientId={patientId}
              label={pickLocalized("Brouillon par l'IA", 'AI draft')}
            />
          </div>
          {sectionKeys.map((key) => (
            <SectionField
              key={key}
              notes={notes}
              section={key}
              ref={key === 'state' ? observed : undefined}
            />
          ))}
        </Form>
        <EarlierHandoffs patientId={patientId} withoutLast={!isBegun} />
      </div>
      <BottomBar>
        {work.failure !== null && <ErrorBanner message={text(failureSentence(work.failure))} />}
        <OutlinedButton
          label={pickLocalized('Brouillon', 'Draft')}
          disabled={work.isBusy}
          onPress={() => work.run(() => saveHandoff(false))}
        />
        <PrimaryButton
          label={pickLocalized('Valider', 'Validate')}
          disabled={work.isBusy}
          onPress={validate}
        />
      </BottomBar>
    </PageBody>
  );
}

interface SectionFieldProps {
  notes: FormMap;
  section: HandoffSection;
  ref?: React.Ref<TextControl>;
}

function SectionField({ notes, section, ref }: SectionFieldProps) {
  const pickLocalized = usePickLocalized();
  const value = useStore(notes.state, ({ values }) => textOf(mapAt(values, ['handoff'])[section]));
  return (
    <TextField
      label={handoffSections.label(pickLocalized, section)}
      multiline
      rows={2}
      value={value}
      onChange={(typed) => changeNotes(notes, 'handoff', { [section]: typed })}
      ref={ref}
    />
  );
}
