import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcRoundDownload from '~icons/ic/round-download';
import type { HandoffRow, HandoffSection } from '../../../../contract/workspace/nursing';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce, type OpenTries } from '../../../core/backend/create_once';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { failureSentence } from '../../../core/errors/refusal';
import { type FormMap, mapAt } from '../../../core/form/form_map';
import { takeProposal } from '../../../core/form/proposed_texts';
import { textOf } from '../../../core/form/text_answer';
import { untilKept } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { showMessageSnack } from '../../../core/navigation/snack';
import { sameRound } from '../../../core/offline/written_moment';
import { serverNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { Form } from '../../../core/ui/fields/form';
import { type TextControl, TextField } from '../../../core/ui/fields/text_field';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { useWork } from '../../../core/ui/pages/use_work';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { changeNotes } from './bedside_notes';
import { EarlierHandoffs, LeadToLastHandoff } from './earlier_handoffs';
import {
  filledSections,
  type HandoffTexts,
  handoffSections,
  handoffsProvider,
  isSameHandoff,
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

/** With its time: on her next shift she has to know that it tells of this one. */
const writeDown = (notes: FormMap, texts: Partial<HandoffTexts>) =>
  changeNotes(notes, 'handoff', { ...texts, writtenAt: serverNow().getTime() });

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
  const format = useFormat();
  const holders = useQueryClient();
  const page = usePage();
  const [hours, setHours] = useState<(typeof periods)[number]>('12');
  const [isFilled, setFilled] = useState(false);
  const observed = useRef<TextControl>(null);
  const work = useWork();
  const written = () => mapAt(notes.values(), ['handoff']);
  // Whoever has begun goes on writing; others read first what was handed over to them.
  const [begunAt] = useState(() =>
    sectionKeys.some((key) => textOf(written()[key]) !== '') ? Number(written().writtenAt ?? 0) : null,
  );
  const [isFromEarlier, setFromEarlier] = useState(() =>
    Boolean(begunAt && begunAt < serverNow().getTime() - sameRound),
  );
  const isWritten = useStore(notes.state, ({ values }) => 'writtenAt' in mapAt(values, ['handoff']));
  // Once that text has been validated or erased, what she writes is of now.
  if (isFromEarlier && !isWritten) setFromEarlier(false);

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

  function validate() {
    // Whoever takes over would find it in place of the last one that says something.
    if (!Object.values(writtenTexts(written())).some(Boolean)) {
      showMessageSnack(pickLocalized('Remplissez au moins une rubrique.', 'Fill in at least one section.'));
      return;
    }
    void confirmAction({
      title: pickLocalized('Valider la transmission ?', 'Validate the handoff?'),
      text: pickLocalized(
        "Vous confirmez l'avoir relue. Une transmission validée ne se modifie plus.",
        'You confirm you reviewed it. A validated handoff can no longer be edited.',
      ),
      confirmLabel: pickLocalized('Valider', 'Validate'),
      act: () => saveHandoff(true),
    });
  }

  async function prefillHandoff() {
    let isAnswered = false;
    await work.run(async () => {
      const found = await callAppRpc('handoff_prefill', { p_patient: patientId, p_hours: Number(hours) });
      await takeProposal({
        page,
        written: writtenTexts(written()),
        proposed: filledSections(found),
        labelOf: (key) => handoffSections.label(pickLocalized, key),
        change: (texts) => writeDown(notes, texts),
      });
      isAnswered = true;
    });
    setFilled(isAnswered);
  }

  // How the patient is, the record can't tell: that is hers to write now.
  useEffect(() => {
    if (isFilled) observed.current?.focus();
    setFilled(false);
  }, [isFilled]);

  return (
    <PageBody wide>
      <LeadToLastHandoff patientId={patientId} begunAt={begunAt} />
      <div className={styles.handoff}>
        <div className={styles.writing}>
          {isFromEarlier && (
            <InfoNote icon={<IcOutlineEditNote />} tone="orange">
              {pickLocalized(
                `Texte du ${format.dateTime(new Date(begunAt ?? 0))}, pas encore validé.`,
                `Written on ${format.dateTime(new Date(begunAt ?? 0))}, not validated yet.`,
              )}
            </InfoNote>
          )}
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
        </div>
        <EarlierHandoffs patientId={patientId} begunAt={begunAt} />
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
      onChange={(typed) => writeDown(notes, { [section]: typed })}
      ref={ref}
    />
  );
}
