/*
 * Shows a professional her own file: its status, the form, the documents and her workplaces. The
 * outer screen loads the application and the answers kept from an earlier visit, and only then
 * draws the inner part, which creates its form once from both. Saving sends the form's values
 * together with the row they are compared to, and submitting is a call of its own. After a change
 * the queries are invalidated, so the row is read again while the form keeps what has been typed.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import type { ProfessionalApplicationRow } from '../../../../contract/dossier/professional';
import { isOpenForChanges } from '../../../../contract/dossier/verification';
import { callAppRpc } from '../../../core/backend/backend';
import { createFormMap } from '../../../core/form/form_map';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { myAffiliationsProvider } from '../affiliations/affiliations';
import { MyWorkplacesPanel, WorkplacesToConfirm } from '../affiliations/my_workplaces_panel';
import { myProfessionalApplicationProvider } from '../applications';
import { RequiredDocumentsList, WantedDocumentsButton } from '../documents/required_documents_list';
import { applicationSubmitMessage } from '../filing/application_submit_message';
import { DossierForm } from '../frame/dossier_form';
import { DossierPage, StartWorking } from '../frame/dossier_page';
import { withoutLocked } from '../frame/dossier_questions';
import { answered, asWritten } from '../frame/file_details';
import type { SoughtPart } from '../sought_part';
import { professionalFileParams, professionalFileValues } from './professional_file';
import { checkedOfProfessional, professionalFileItems } from './professional_file_items';
import { ProfessionalProfileEditor } from './professional_profile_editor';
import { VerificationStatusCard } from './verification_status_card';

interface ProfessionalFileScreenProps {
  /** The kind of the account. */
  role: string;
  /**
   * The part she was sent here for: 'times' marks the unanswered booking questions, 'workplaces'
   * scrolls to that section.
   */
  sought: SoughtPart;
}

/** What a professional has told and sent to be let in. */
export function ProfessionalFileScreen(props: ProfessionalFileScreenProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  // With 'always' the row is read again each time the window regains focus, even if it still
  // counts as fresh, so a decision taken meanwhile shows up.
  const application = useQuery({ ...myProfessionalApplicationProvider, refetchOnWindowFocus: 'always' });
  // Workplaces have a query of their own, so both are read again; the promise settles once both
  // are done.
  const refresh = () =>
    Promise.all([
      holders.invalidateQueries(myProfessionalApplicationProvider),
      holders.invalidateQueries(myAffiliationsProvider),
    ]);
  return (
    <DossierPage
      title={pickLocalized('Mon dossier professionnel', 'My professional file')}
      onRefresh={refresh}
    >
      <AsyncContent of={application}>
        {(row) => (
          <WithKeptAnswers of="professional_file">
            {(answers) => <ProfessionalFile {...props} {...answers} application={row} />}
          </WithKeptAnswers>
        )}
      </AsyncContent>
    </DossierPage>
  );
}

/**
 * Names of form answers; they must match the names of the questions, or the problem would have no
 * field to show at.
 */
const neededForBooking = ['consultation_modes', 'schedule_days', 'schedule'];
const missingForBooking: Wording = [
  'Les patients en ont besoin pour vous demander un rendez-vous.',
  'Patients need it to ask you for an appointment.',
];

interface ProfessionalFileProps extends ProfessionalFileScreenProps, KeptAnswers {
  application: ProfessionalApplicationRow;
}

function ProfessionalFile({ role, sought, application, kept, keptAs }: ProfessionalFileProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const isSaved = application.exists === true;
  // A file that was never saved has no status, whatever the row says; null then stands for it
  // below.
  const status = (isSaved && application.status) || null;
  const isLocked = !isOpenForChanges(status);
  // The initialiser runs only on the first render. A row read again later changes the status and
  // the lists around the form, but doesn't build a new form, so typed answers aren't thrown away.
  // If the file is locked at that moment, kept answers to the checked questions are left out, so
  // that an old draft doesn't take the place of what is being checked.
  const [form] = useState(() => {
    const created = createFormMap(
      professionalFileValues(role, application),
      asWritten(isLocked ? withoutLocked(kept, checkedOfProfessional) : kept),
    );
    const told = answered(created.values());
    // With 'times' sought and only schedule answered, consultation_modes and schedule_days are
    // marked. For any other part the list is empty and nothing is marked.
    const missing = neededForBooking.filter((name) => sought === 'times' && !(name in told));
    created.showProblems(Object.fromEntries(missing.map((name) => [name, missingForBooking])));
    return created;
  });
  const workplaces = useRef<HTMLElement>(null);
  // The section exists only once the file has been saved; before that the ref is null and nothing
  // scrolls.
  useEffect(() => {
    if (sought === 'workplaces') workplaces.current?.scrollIntoView();
  }, [sought]);
  const reload = () => {
    // When patients can come may have changed with it.
    void holders.invalidateQueries({ queryKey: ['practitioner_week'] });
    // Callers wait for the application alone; the week is refreshed beside it without holding them
    // up.
    return holders.invalidateQueries(myProfessionalApplicationProvider);
  };

  // Sends the whole file, not just the changes, and compares with the row of the latest render.
  // The server's list of what is missing is handed back to DossierForm.
  async function saveProfessionalFile() {
    const params = professionalFileParams(role, form.values(), application);
    return (await callAppRpc('save_professional_application', params)).missing;
  }

  // The career can be edited only once an application exists; until then a message says so.
  // Waiting for pushView matters, as the problems may only be cleared after the editor has closed.
  async function openProfessionalProfileEditor() {
    if (isSaved) {
      await pushView(<ProfessionalProfileEditor />);
      // What was missing of her career may be there now.
      form.showProblems({});
    } else showMessageSnack(applicationSubmitMessage(pickLocalized, { reason: 'APPLICATION_NOT_STARTED' }));
  }

  // Whether the birthday is asked depends on the saved row and not on the form, so the question
  // doesn't vanish while she is filling it in.
  return (
    <>
      <VerificationStatusCard status={status} reason={application.rejection_reason} />
      <StartWorking status={status} />
      {isSaved && <WorkplacesToConfirm />}
      {!isLocked && <WantedDocumentsButton documents={application.documents ?? []} />}
      <DossierForm
        form={form}
        keptAs={keptAs}
        items={professionalFileItems(role, {
          isLocked,
          lacksBirthday: !application.details?.date_of_birth,
          openProfessionalProfileEditor,
        })}
        status={status}
        told={application.details ?? {}}
        onSave={saveProfessionalFile}
        onSubmit={() => callAppRpc('submit_professional_application')}
        onChanged={reload}
      >
        {isSaved && (
          <>
            <SectionTitle title={pickLocalized('Pièces justificatives', 'Supporting documents')} />
            <RequiredDocumentsList
              documents={application.documents ?? []}
              organisationId={null}
              readOnly={isLocked}
              onUploaded={reload}
            />
            <section ref={workplaces}>
              <SectionTitle title={pickLocalized("Établissements d'attache", 'Workplaces')} />
              <MyWorkplacesPanel />
            </section>
          </>
        )}
      </DossierForm>
    </>
  );
}
