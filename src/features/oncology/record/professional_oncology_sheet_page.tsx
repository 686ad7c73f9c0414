/*
 * Gives the care team one patient's oncology sheets and treatment plans for editing, next to side
 * effects and questionnaires that the patient reports. Two queries feed it: the record, without
 * which none of the cards appear, and the treatment, which fills the card of side effects. The
 * cards for sheets and plans open their forms as further views and pass on the patient's id and
 * name. For these forms, null in place of a sheet, plan or session means a new entry, and a row
 * means editing it.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineEdit from '~icons/ic/outline-edit';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundAdd from '~icons/ic/round-add';
import type {
  OncologyRecordRow,
  OncologySheetRow,
  TreatmentPlanRow,
  TreatmentSessionRow,
} from '../../../../contract/oncology/record';
import { usePatientName } from '../../../core/account/use_patient_name';
import { pushView } from '../../../core/navigation/page_stack';
import { keptTreatmentProvider } from '../../../core/patient/treatments';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { AssessmentsSection } from './assessments_section';
import { oncologyRecordProvider, professionalPurpose, rereadOncology } from './oncology_record';
import { OncologySheetForm } from './oncology_sheet_form';
import { SideEffectsSection } from './side_effects_section';
import { TreatmentPlanForm } from './treatment_plan_form';
import { TreatmentPlansSection } from './treatment_plans_section';
import { TreatmentSessionForm } from './treatment_session_form';
import { factLine, oncologyDateText, stageOf } from './treatment_words';

interface ProfessionalOncologySheetPageProps {
  patientId: string;
  /** The name under which she was listed. */
  label: string;
}

/** One patient's cancer as her care team writes it, beside what she tells herself. */
export function ProfessionalOncologySheetPage({ patientId, label }: ProfessionalOncologySheetPageProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  // Used in the title here and handed to every form that is opened, so that the doctor sees the
  // same patient's name throughout.
  const name = usePatientName(patientId, label);
  // Sheets, plans and questionnaires all come from this one row, so they appear together or not at
  // all.
  const record = useQuery(oncologyRecordProvider(patientId, professionalPurpose));
  // Has a loading state of its own inside the page. While it loads, or if it fails, the sheets and
  // plans beside it can still be read and edited.
  const treatment = useQuery(keptTreatmentProvider(patientId, professionalPurpose));
  // Pulling to refresh goes through the shared re-reading function, with the query client and the
  // patient's id, because the page rests on two queries; refetching the record alone would leave
  // the side effects as they were.
  return (
    <SimplePage
      title={`${pickLocalized('Oncologie', 'Oncology')} · ${name}`}
      onRefresh={() => rereadOncology(holders, patientId)}
      wide
    >
      <AsyncContent of={record}>
        {(row) => (
          <>
            <InfoNote icon={<IcOutlineVerifiedUser />} tone="blue">
              {pickLocalized(
                "Saisie réservée au médecin de l'équipe soignante. Stade, histologie et plan sont ceux que vous avez établis ; l'application n'en propose aucun.",
                'Entry reserved for the care-team doctor. Stage, histology and plan are those you established; the app suggests none.',
              )}
            </InfoNote>
            <CardColumns>
              <Sheets patientId={patientId} name={name} record={row} />
              <Plans patientId={patientId} name={name} plans={row.plans ?? []} />
              <AsyncContent
                name={pickLocalized('Effets indésirables déclarés', 'Reported side effects')}
                of={treatment}
              >
                {({ data: { side_effects, effect_fields } }) => (
                  <SideEffectsSection reports={side_effects} fields={effect_fields} />
                )}
              </AsyncContent>
              <AssessmentsSection
                title={pickLocalized(
                  'Questionnaires ajoutés par le patient (déclaré)',
                  'Questionnaires added by the patient (self-reported)',
                )}
                assessments={row.assessments}
              />
            </CardColumns>
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

/**
 * What a card needs beyond its own data in order to open a form about this patient.
 */
interface PatientProps {
  patientId: string;
  name: string;
}

/**
 * The subtitle gives the stage without the word for it, unlike the patient's own page, where the
 * word is put in front.
 */
function Sheets({ patientId, name, record }: PatientProps & { record: OncologyRecordRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  // Serves both buttons: the pencil passes its sheet, the add button passes null. The view is
  // created at the press, so the form gets the sheet and the diagnoses as they were then. A
  // missing list of diagnoses becomes an empty one, for which the form leaves out its diagnosis
  // question and keeps the existing link.
  const openForm = (sheet: OncologySheetRow | null) =>
    void pushView(
      <OncologySheetForm
        patientId={patientId}
        name={name}
        sheet={sheet}
        recordDiagnoses={record.diagnoses ?? []}
      />,
    );
  // A missing list and an empty one both give the sentence, since neither has a length above 0.
  // The button for adding stands outside that condition, so the first sheet can be entered from
  // here.
  return (
    <SectionCard icon={<IcOutlineDescription />} title={pickLocalized('Fiche oncologique', 'Oncology sheet')}>
      {!record.details?.length && <p>{pickLocalized('Aucune fiche.', 'No sheet.')}</p>}
      {record.details?.map((sheet) => (
        <ListRow
          key={sheet.id}
          title={sheet.cancer_site}
          subtitle={factLine(
            sheet.histology,
            stageOf(sheet),
            oncologyDateText(format.date, sheet.diagnosed_on),
          )}
          action={
            <IconButton
              label={pickLocalized(`Modifier : ${sheet.cancer_site}`, `Edit: ${sheet.cancer_site}`)}
              icon={<IcOutlineEdit />}
              onPress={() => openForm(sheet)}
            />
          }
        />
      ))}
      <TextButton
        icon={<IcRoundAdd />}
        label={pickLocalized('Ajouter une fiche', 'Add a sheet')}
        onPress={() => openForm(null)}
      />
    </SectionCard>
  );
}

/**
 * Holds no layout of its own: it turns the section's four events into two ways of opening a form.
 */
function Plans({ patientId, name, plans }: PatientProps & { plans: readonly TreatmentPlanRow[] }) {
  const openPlan = (plan: TreatmentPlanRow | null) =>
    void pushView(<TreatmentPlanForm patientId={patientId} name={name} plan={plan} />);
  // A session is opened together with its plan, also when it is new, because the form is given
  // both. The plan comes first, the order in which the section has to call the handler for
  // editing.
  const openSession = (plan: TreatmentPlanRow, session: TreatmentSessionRow | null) =>
    void pushView(<TreatmentSessionForm patientId={patientId} name={name} plan={plan} session={session} />);
  return (
    <TreatmentPlansSection
      plans={plans}
      editing={{
        // Wrapped so that null is what arrives, which stands for a new plan. The handler for
        // editing is passed as it is and has to be called with the plan.
        onAddPlan: () => openPlan(null),
        onEditPlan: openPlan,
        // The plan is known here, the session isn't there yet; hence null for the second one
        // alone.
        onAddSession: (plan) => openSession(plan, null),
        onEditSession: openSession,
      }}
    />
  );
}
