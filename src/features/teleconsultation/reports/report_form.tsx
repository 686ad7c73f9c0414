import { useMutation, useQueryClient } from '@tanstack/react-query';
import { Fragment, useEffect, useEffectEvent, useRef, useState } from 'react';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundDraw from '~icons/ic/round-draw';
import IcRoundFolderShared from '~icons/ic/round-folder-shared';
import IcRoundSearch from '~icons/ic/round-search';
import type { ReportDraftRow } from '../../../../contract/teleconsultation/reports';
import { patientLocation } from '../../../core/account/patient_location';
import type { JsonMap } from '../../../core/backend/json_map';
import { consultationErrorMessage } from '../../../core/errors/consultation_error';
import { FormMapProvider, useFormField } from '../../../core/form/form_field';
import { createFormMap } from '../../../core/form/form_map';
import { takeProposal } from '../../../core/form/proposed_texts';
import { textOf } from '../../../core/form/text_answer';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { ChangedByOthers, explainingClashes } from '../../../core/form/use_joined_changes';
import { usePage } from '../../../core/navigation/page_context';
import { push, pushView } from '../../../core/navigation/page_stack';
import { AllergiesToAsk } from '../../../core/patient/allergies_to_ask';
import { KnownPregnancy } from '../../../core/patient/known_pregnancy';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { showBackendErrorSnack } from '../../../core/ui/dialogs/backend_error_snack';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Form } from '../../../core/ui/fields/form';
import { TextField } from '../../../core/ui/fields/text_field';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SideBySide } from '../../../core/ui/pages/side_by_side';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { myReportsProvider } from './my_reports';
import { reportAnswers, sectionTexts, writtenContent, writtenElsewhere } from './report_draft';
import styles from './report_form.module.css';
import { ReportSectionCards } from './report_section_cards';
import { reportSections, reportSectionTitle } from './report_sections';
import { SimilarCasesSheet } from './similar_cases_sheet';
import { useReportAction } from './use_report_action';
import { isBeside, WorkingCopy } from './working_copy';

const explainReport = explainingClashes(consultationErrorMessage);

interface ReportFormProps {
  appointmentId: string;
  /** Known once the appointment has been read. */
  patientId: string | null;
  draft: ReportDraftRow;
  /** What was said at the practice isn't written down: there she only has her own notes. */
  isTranscribed: boolean;
  /** What had been typed when the page was lost. */
  kept: JsonMap;
  keptAs: string;
  readAgain: () => Promise<unknown>;
}

/** The report while it is written; once signed, as it will stay. */
export function ReportForm({
  appointmentId,
  patientId,
  draft,
  isTranscribed,
  kept,
  keptAs,
  readAgain,
}: ReportFormProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const text = useWording();
  const page = usePage();
  /** What the backend holds as far as this form knows. */
  const saved = useRef(reportAnswers(draft));
  const [isSigned, setSigned] = useState(draft.status === 'SIGNED');
  const [isAiAssisted, setAiAssisted] = useState(draft.ai_assisted === true);
  const [form] = useState(() => createFormMap(reportAnswers(draft), isSigned ? {} : kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const forgetKept = useEffectEvent(() => markSaved());
  useEffect(() => {
    if (isSigned) forgetKept();
  }, [isSigned]);
  const { act, failure, stateOf, isBusy } = useReportAction(readAgain);
  const searching = useMutation({ mutationFn: ConsultationRecordsRepository.similarCases });

  /** All that the backend may hold by this form's own doing, and that of others which she has read. */
  const known = () => (form.values().known as JsonMap[] | undefined) ?? [saved.current];
  // It is kept beside her first word: when she comes back to this phone, she may have gone on with the report elsewhere.
  useEffect(
    () =>
      form.state.subscribe(({ values }) => {
        if (!values.known && form.isUnsaved()) form.change({ known: [saved.current] });
      }),
    [form],
  );

  /** Nothing that was written elsewhere meanwhile is written over, or signed unread. */
  async function takeInWhatIsNew() {
    const draftNow = await ConsultationRecordsRepository.startReportDraft(appointmentId);
    if (draftNow.status === 'SIGNED') return;
    const now = reportAnswers(draftNow);
    const news = writtenElsewhere(known(), form.values(), now);
    form.change({ ...news, known: [...known(), now] });
    if (Object.keys(sectionTexts(news)).length === 0) return;
    throw new ChangedByOthers([
      'Ce rapport a été modifié entre-temps sur un autre appareil. Relisez-le, puis appuyez encore une fois.',
      'This report was changed on another device in the meantime. Review it, then press once more.',
    ]);
  }

  async function save() {
    await takeInWhatIsNew();
    const { known: _known, ...answers } = form.values();
    form.change({ known: [...known(), answers] });
    await ConsultationRecordsRepository.saveReportDraft(
      draft.id,
      writtenContent(answers),
      textOf(answers.working_text),
    );
    saved.current = answers;
    markSaved(answers);
    form.change({ known: undefined });
  }

  const saveDraft = () =>
    act('save', pickLocalized('Brouillon enregistré.', 'Draft saved.'), async () => save());

  const propose = () =>
    act(
      'propose',
      pickLocalized('Brouillon proposé : relisez-le.', 'Draft proposed: please review it.'),
      async () => {
        await save();
        const { content } = await ConsultationRecordsRepository.draftReportWithAi(appointmentId);
        setAiAssisted(true);
        await takeProposal({
          page,
          written: writtenContent(form.values()),
          proposed: sectionTexts(content),
          labelOf: (section) => reportSectionTitle(pickLocalized, section),
          change: form.change,
        });
      },
    );

  async function sign() {
    const isSure = await confirmAction({
      title: pickLocalized('Signer le rapport ?', 'Sign the report?'),
      text: [
        // A draft that was proposed fills only what was talked about.
        !textOf(form.values().diagnostic).trim() &&
          pickLocalized('Le diagnostic est vide.', 'The diagnosis is empty.'),
        isTranscribed
          ? pickLocalized(
              "Une fois signé, le rapport ne peut plus être modifié. Il est versé au dossier du patient et reste lié à la transcription d'origine.",
              "Once signed, the report can no longer be changed. It is added to the patient's record and stays linked to the original transcript.",
            )
          : pickLocalized(
              'Une fois signé, le rapport ne peut plus être modifié. Il est versé au dossier du patient.',
              "Once signed, the report can no longer be changed. It is added to the patient's record.",
            ),
      ]
        .filter(Boolean)
        .join(' '),
      confirmLabel: pickLocalized('Signer', 'Sign'),
    });
    if (!isSure) return;
    await act(
      'sign',
      pickLocalized('Rapport signé et versé au dossier.', 'Report signed and added to the record.'),
      async () => {
        await save();
        await ConsultationRecordsRepository.signReport(draft.id);
        setSigned(true);
        void holders.invalidateQueries(myReportsProvider);
      },
    );
  }

  const search = () =>
    searching.mutate(textOf(form.values().symptomes), {
      onSuccess: (found) => void pushView(<SimilarCasesSheet found={found} />, 'sheet'),
      onError: showBackendErrorSnack,
    });

  if (isSigned) {
    return (
      <SideBySide
        beside={
          <WorkingCopy isTranscribed={isTranscribed}>
            <p className={styles.copy}>{textOf(form.values().working_text) || '—'}</p>
          </WorkingCopy>
        }
      >
        <InfoNote icon={<IcOutlineLock />} tone="green">
          {pickLocalized(
            'Rapport signé : il est figé et versé au dossier.',
            'Signed report: it is locked and added to the record.',
          )}
        </InfoNote>
        <ReportSectionCards content={writtenContent(form.values())} />
        {/* What she has promised the patient, such as a prescription, is written there. */}
        {patientId && (
          <BottomBar>
            <PrimaryButton
              label={pickLocalized('Ouvrir le dossier', 'Open record')}
              icon={<IcRoundFolderShared />}
              onPress={() => push(patientLocation(patientId, ''))}
            />
          </BottomBar>
        )}
      </SideBySide>
    );
  }
  return (
    <>
      <Form busy={isBusy} onSubmit={() => {}}>
        <FormMapProvider form={form}>
          <SideBySide
            beside={
              <WorkingCopy isTranscribed={isTranscribed}>
                <ReportField
                  name="working_text"
                  label={pickLocalized('Texte de travail', 'Working text')}
                  rows={isBeside() ? 16 : 6}
                />
              </WorkingCopy>
            }
          >
            <div className={styles.fields}>
              {isAiAssisted && (
                <InfoNote icon={<IcRoundAutoAwesome />} tone="purple">
                  {pickLocalized(
                    "Brouillon de l'IA : relisez chaque rubrique ; rien n'est versé au dossier sans votre signature.",
                    'AI draft: review each section; nothing goes into the record without your signature.',
                  )}
                </InfoNote>
              )}
              {reportSections.map((section) => (
                <Fragment key={section}>
                  {section === 'traitement' && patientId && (
                    <>
                      <AllergiesToAsk patientId={patientId} />
                      <KnownPregnancy patientId={patientId} />
                    </>
                  )}
                  <ReportField name={section} label={reportSectionTitle(pickLocalized, section)} />
                </Fragment>
              ))}
            </div>
          </SideBySide>
        </FormMapProvider>
      </Form>
      {failure !== null && <ErrorBanner message={text(explainReport(failure))} />}
      <div className={styles.buttons}>
        <OutlinedButton
          label={pickLocalized("Brouillon avec l'IA", 'Draft with AI')}
          icon={<IcRoundAutoAwesome />}
          onPress={propose}
          {...stateOf('propose')}
        />
        <OutlinedButton
          label={pickLocalized('Cas similaires', 'Similar cases')}
          icon={<IcRoundSearch />}
          onPress={search}
          busy={searching.isPending}
          disabled={isBusy}
        />
        <OutlinedButton
          label={pickLocalized('Enregistrer', 'Save')}
          onPress={saveDraft}
          {...stateOf('save')}
        />
        <PrimaryButton
          label={pickLocalized('Signer', 'Sign')}
          icon={<IcRoundDraw />}
          onPress={sign}
          {...stateOf('sign')}
        />
      </div>
    </>
  );
}

function ReportField({ name, label, rows = 1 }: { name: string; label: string; rows?: number }) {
  const { value, change } = useFormField(name);
  return <TextField label={label} multiline rows={rows} value={textOf(value)} onChange={change} />;
}
