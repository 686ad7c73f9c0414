import type { ComponentType, ReactNode } from 'react';
import IcOutlineAssignment from '~icons/ic/outline-assignment';
import IcOutlineForwardToInbox from '~icons/ic/outline-forward-to-inbox';
import IcOutlineHealthAndSafety from '~icons/ic/outline-health-and-safety';
import IcOutlineSummarize from '~icons/ic/outline-summarize';
import IcOutlineVaccines from '~icons/ic/outline-vaccines';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundAddTask from '~icons/ic/round-add-task';
import IcRoundHealing from '~icons/ic/round-healing';
import IcRoundLocalShipping from '~icons/ic/round-local-shipping';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import IcRoundShowChart from '~icons/ic/round-show-chart';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { lazyPage } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';
import type { Wording } from '../../core/text/wording';
import type { ButtonProps } from '../../core/ui/buttons/button';
import { startImmediateConsultation } from '../appointments/start_immediate_consultation';
import { MonitoringReportButton } from '../measurements/monitoring/monitoring_report_button';
import { addAllergyDialog } from '../record/overview/allergies_card';
import { openTransportRequestSheet } from '../transport/open_transport_request';
import { openCareTaskForm } from '../workspace/tasks/open_care_task_form';

/** The patient whom a professional has opened, under the name that she was listed with. */
export interface OpenedPatient {
  patientId: string;
  label: string;
}

export type PatientAction = {
  icon: ReactNode;
  label: Wording;
  /** Whoever may not prescribe doesn't see it. */
  forPrescribers?: boolean;
  /** Who has an account of her own notes it herself. */
  forUnverified?: boolean;
  isMain?: boolean;
} & (
  | { open: (patient: OpenedPatient) => void }
  /** For what is done with one press, and opens nothing. */
  | { Button: ComponentType<Pick<ButtonProps, 'label' | 'icon'> & { patientId: string }> }
);

const specialistReferral = lazyPage(
  async () => (await import('../care_team/specialist_referral_form')).SpecialistReferralForm,
);
const openSpecialistReferralSheet = (patient: OpenedPatient) =>
  void pushView(specialistReferral(patient), 'sheet');

const vaccinationRecord = lazyPage(
  async () => (await import('../record/vaccinations/vaccination_record_page')).VaccinationRecordPage,
);

const patientCareView = lazyPage(
  async () => (await import('../workspace/nursing/patient_care_view')).PatientCareView,
);

const pregnancyRecord = lazyPage(
  async () => (await import('../maternity/pregnancy/pregnancy_record_page')).PregnancyRecordPage,
);

const monitoringPlanEditor = lazyPage(
  async () => (await import('../measurements/monitoring/monitoring_plan_editor')).MonitoringPlanEditor,
);

const growthChart = lazyPage(
  async () => (await import('../measurements/growth/growth_chart_screen')).GrowthChartScreen,
);

const oncologySheet = lazyPage(
  async () =>
    (await import('../oncology/record/professional_oncology_sheet_page')).ProfessionalOncologySheetPage,
);

/** What a professional can do for a patient, beside prescribing. */
export const patientActions: readonly PatientAction[] = [
  {
    icon: <IcRoundVideocam />,
    label: ['Consulter maintenant', 'Consult now'],
    forPrescribers: true,
    isMain: true,
    open: startImmediateConsultation,
  },
  {
    icon: <IcRoundHealing />,
    label: ['Soins et transmissions', 'Care & handoffs'],
    open: (patient) => pushView(patientCareView(patient)),
  },
  {
    icon: <IcRoundPregnantWoman />,
    label: ['Grossesse', 'Pregnancy'],
    open: (patient) => pushView(pregnancyRecord(patient)),
  },
  {
    icon: <IcOutlineHealthAndSafety />,
    label: ['Oncologie', 'Oncology'],
    open: (patient) => pushView(oncologySheet(patient)),
  },
  {
    icon: <IcRoundLocalShipping />,
    label: 'Transport',
    open: ({ patientId, label }) => openTransportRequestSheet({ patientId, patientLabel: label }),
  },
  {
    icon: <IcRoundAddTask />,
    label: ['Tâche', 'Task'],
    open: openCareTaskForm,
  },
  {
    icon: <IcOutlineAssignment />,
    label: ['Plan de surveillance', 'Monitoring plan'],
    forPrescribers: true,
    open: (patient) => pushView(monitoringPlanEditor(patient), 'sheet'),
  },
  {
    icon: <IcRoundShowChart />,
    label: ['Croissance (OMS)', 'Growth (WHO)'],
    open: ({ patientId, label }) => pushView(growthChart({ patientId, name: label })),
  },
  {
    icon: <IcOutlineVaccines />,
    label: 'Vaccination',
    open: ({ patientId, label }) =>
      pushView(vaccinationRecord({ patientId, name: label, professionalMode: true })),
  },
  {
    icon: <IcOutlineSummarize />,
    label: ['Rapport de surveillance', 'Monitoring report'],
    Button: MonitoringReportButton,
  },
  {
    icon: <IcOutlineForwardToInbox />,
    label: ['Orienter vers un spécialiste', 'Refer to a specialist'],
    forPrescribers: true,
    open: openSpecialistReferralSheet,
  },
  {
    icon: <IcRoundAdd />,
    label: ['Ajouter une allergie', 'Add an allergy'],
    forUnverified: true,
    open: ({ patientId, label }) => void pushView(addAllergyDialog({ patientId, name: label }), 'dialog'),
  },
];
