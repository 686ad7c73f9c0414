import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import type { OrganisationApplicationRow } from '../../../../contract/dossier/organisation';
import { isOpenForChanges } from '../../../../contract/dossier/verification';
import { hasConsole } from '../../../../contract/facility/facilities';
import { useOnboardingState } from '../../../core/account/onboarding';
import { callAppRpc } from '../../../core/backend/backend';
import { createFormMap } from '../../../core/form/form_map';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { textOf } from '../../../core/form/text_answer';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { joinNames } from '../../../core/text/names';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { FacilityStaffList, LeadToStaff } from '../affiliations/facility_staff_list';
import { organisationApplicationsProvider } from '../applications';
import { RequiredDocumentsList, WantedDocumentsButton } from '../documents/required_documents_list';
import { trimmedOrNull } from '../filing/sent_values';
import { DossierForm } from '../frame/dossier_form';
import { DossierPage, StartWorking } from '../frame/dossier_page';
import { withoutLocked } from '../frame/dossier_questions';
import { asWritten } from '../frame/file_details';
import { VerificationStatusCard } from '../professional/verification_status_card';
import { legalNameQuestion } from '../wizards/organisation_identity';
import { isInsurer } from '../wizards/type_conditions';
import { askForSignature } from './dossier_signature_dialog';
import { FacilityContactsList } from './facility_contacts_list';
import { organisationContactsProvider } from './organisation_contacts';
import { applicationOf, organisationParams, organisationValues } from './organisation_dossier';
import { checkedOfOrganisation, organisationDossierItems } from './organisation_dossier_items';

/** What an organisation has told and sent to be let in. */
export function OrganisationDossierScreen({ accountKind }: { accountKind: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const applications = useQuery({ ...organisationApplicationsProvider, refetchOnWindowFocus: 'always' });
  return (
    <DossierPage
      title={pickLocalized('Dossier de la structure', 'Facility file')}
      onRefresh={() =>
        Promise.all(
          [organisationApplicationsProvider.queryKey, ['organization_contacts'], ['org_staff']].map(
            (queryKey) => holders.invalidateQueries({ queryKey }),
          ),
        )
      }
    >
      <AsyncContent of={applications}>
        {(rows) => (
          <WithKeptAnswers of="organisation_file">
            {(answers) => <OrganisationDossier accountKind={accountKind} applications={rows} {...answers} />}
          </WithKeptAnswers>
        )}
      </AsyncContent>
    </DossierPage>
  );
}

interface OrganisationDossierProps extends KeptAnswers {
  accountKind: string;
  applications: readonly OrganisationApplicationRow[];
}

function OrganisationDossier({ accountKind, applications, kept, keptAs }: OrganisationDossierProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const accountsId = useOnboardingState()?.orgId ?? null;
  const [form] = useState(() => {
    const known = applicationOf(applications, accountKind, accountsId);
    const isOpen = isOpenForChanges(known?.status ?? null);
    return createFormMap(
      organisationValues(accountKind, known),
      asWritten(isOpen ? kept : withoutLocked(kept, checkedOfOrganisation)),
    );
  });
  // The form learns it with the first save, so that another one never opens a second organisation.
  const id = useStore(form.state, ({ values }) => trimmedOrNull(values.org_id));
  const application = applications.find(({ org_id }) => org_id === id);
  const status = application?.status ?? null;
  const isLocked = !isOpenForChanges(status);
  const contacts = useQuery({ ...organisationContactsProvider(id ?? ''), enabled: id != null });
  const director = contacts.data?.find(({ role }) => role === 'MEDICAL_DIRECTOR');
  const reload = () => holders.invalidateQueries(organisationApplicationsProvider);

  async function saveOrganisationDossier() {
    const params = organisationParams(form.values(), application?.details ?? {});
    const { org_id, missing } = await callAppRpc('save_organization_application', params);
    if (form.values().org_id !== org_id) form.change({ org_id });
    return missing;
  }

  async function submitOrganisationDossier() {
    const p_org = textOf(form.values().org_id);
    const answer = await callAppRpc('submit_organization_application', { p_org });
    if (answer.ok || answer.reason !== 'SIGNATURE_REQUIRED') return answer;
    if (!(await askForSignature(p_org))) return null;
    return callAppRpc('submit_organization_application', { p_org });
  }

  return (
    <>
      <VerificationStatusCard status={status} reason={application?.rejection_reason} />
      <StartWorking status={status} />
      {application && !isInsurer({ org_type: application.type }) && (
        <LeadToStaff organisationId={application.org_id} />
      )}
      {application && (!isLocked || (status === 'VERIFIED' && hasConsole(application))) && (
        <WantedDocumentsButton
          documents={application.documents ?? []}
          // What is approved is no longer sent as a whole: each paper is renewed by itself.
          sendThem={isLocked ? () => push(`/facility?tab=documents&org=${application.org_id}`) : undefined}
        />
      )}
      <DossierForm
        form={form}
        keptAs={keptAs}
        items={organisationDossierItems(accountKind, {
          isLocked,
          director: director && joinNames(director.last_name, director.middle_name, director.first_name),
        })}
        status={status}
        told={application?.details ?? {}}
        mustHave={legalNameQuestion}
        onSave={saveOrganisationDossier}
        onSubmit={submitOrganisationDossier}
        onChanged={reload}
      >
        {application && (
          <>
            <SectionTitle title={pickLocalized('Gérant', 'Manager')} />
            <FacilityContactsList
              organisationId={application.org_id}
              type={application.type}
              readOnly={isLocked}
            />
            <SectionTitle title={pickLocalized('Pièces justificatives', 'Supporting documents')} />
            <RequiredDocumentsList
              documents={application.documents ?? []}
              organisationId={application.org_id}
              readOnly={isLocked}
              onUploaded={reload}
            />
            {!isInsurer({ org_type: application.type }) && (
              <>
                <SectionTitle title={pickLocalized('Personnel', 'Staff')} />
                <FacilityStaffList organisationId={application.org_id} />
              </>
            )}
          </>
        )}
      </DossierForm>
    </>
  );
}
