import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { PatientTitleKey } from '../../../../contract/connect/notification_title_key';
import { seedId } from '../../../../sandbox/engine/seed_id';
import { type Sandbox, startSandbox } from '../../../../sandbox/server';
import { newDevice, signedInDevice } from '../../../../sandbox/test_client';
import { OnboardingState, onboardingStateProvider } from '../../../core/account/onboarding';
import type { JsonMap } from '../../../core/backend/json_map';
import { NotificationService } from './notification_service';
import { tellNotifications } from './told_notifications';

let sandbox: Sandbox;
/** Ten o'clock in Kinshasa, some time from now. */
let now = Math.ceil(Date.now() / 86_400_000) * 86_400_000 + 9 * 3_600_000;
let device: ReturnType<typeof newDevice>;
vi.mock('../../../core/backend/backend', () => ({
  readBackendClient: async () => device,
  callAppRpc: (name: 'my_represented_patients') => device.call(name),
}));

const holders = new QueryClient();
beforeAll(async () => {
  sandbox = await startSandbox({ now: () => now });
  device = newDevice(sandbox);
  await device.signIn('patient@tuvela.test');
  const state = new OnboardingState(await device.call('my_onboarding_state'));
  holders.setQueryData(onboardingStateProvider.queryKey, state);
});
afterAll(() => sandbox.close());

const nathan = seedId('patient Nathan');
const meansReader = /(?<!rendez-)\b(vous|votre|vos|prenez-le|you|your|take it)\b/i;

/** In what category each notice comes that a guardian can get. */
const categories: Record<PatientTitleKey, string> = {
  notifPrescriptionAvailable: 'PRESCRIPTION_AVAILABLE',
  notifPrescriptionRevoked: 'PRESCRIPTION_REVOKED',
  notifSubstitutionRequested: 'SUBSTITUTION_REQUESTED',
  notifSubstitutionAnswered: 'SUBSTITUTION_ANSWERED',
  notifPharmacyOrderStatus: 'PHARMACY_ORDER_STATUS',
  notifTreatmentStarted: 'TREATMENT_STARTED',
  notifTreatmentStopped: 'TREATMENT_STOPPED',
  notifDoseReminder: 'DOSE_REMINDER',
  notifAdherenceMissedDoses: 'ADHERENCE_ALERT',
  notifCaregiverAdherenceAlert: 'ADHERENCE_ALERT',
  notifLabOrderCreated: 'LAB_ORDER_CREATED',
  notifLabResultAvailable: 'LAB_RESULT_AVAILABLE',
  notifLabResultCorrected: 'LAB_RESULT_CORRECTED',
  notifSpecimenRejected: 'LAB_SPECIMEN',
  notifMonitoringPlan: 'MONITORING_PLAN',
  notifMeasurementReminder: 'MONITORING_REMINDER',
  notifMeasurementRemeasure: 'MEASUREMENT_REMEASURE',
  notifMeasurementAlert: 'MEASUREMENT_ALERT',
  notifMeasurementUrgent: 'MEASUREMENT_ALERT',
  notifCaregiverMeasurementAlert: 'MEASUREMENT_ALERT',
  notifVaccinationUpcoming: 'VACCINATION_REMINDER',
  notifVaccinationOverdue: 'VACCINATION_REMINDER',
  notifAppointmentConfirmed: 'APPOINTMENT_CONFIRMED',
  notifAppointmentDeclined: 'APPOINTMENT_DECLINED',
  notifAppointmentCounterProposal: 'APPOINTMENT_RESCHEDULED',
  notifImmediateExpired: 'IMMEDIATE_CONSULTATION_EXPIRED',
  notifConsultationStarting: 'CONSULTATION_STARTING',
  notifReportSigned: 'MEDICAL',
  notifFollowAccepted: 'FOLLOW_REQUEST_ANSWERED',
  notifFollowDeclined: 'FOLLOW_REQUEST_ANSWERED',
  notifPrivateDoctorPay: 'FOLLOW_REQUEST_ANSWERED',
  notifReferredToSpecialist: 'FOLLOW_REQUEST_ANSWERED',
  notifConferenceConsent: 'CONFERENCE_CONSENT',
  notifPhotoCaseReviewed: 'PHOTO_CASE',
  notifMinorItemShared: 'MEDICAL',
  notifMinorMajority: 'ACCOUNT',
  notifOncoSupportAnswered: 'ONCO_SUPPORT',
  notifHospitalAdmission: 'HOSPITAL_ADMISSION',
  notifHospitalDischarge: 'HOSPITAL_DISCHARGE',
  notifEnrollmentStage: 'INSURANCE_SUBSCRIPTION',
  notifInsuranceMembershipProposed: 'INSURANCE_MEMBERSHIP_PROPOSED',
  notifInsuranceActivated: 'INSURANCE_SUBSCRIPTION',
  notifInsuranceDeclined: 'INSURANCE_SUBSCRIPTION',
  notifClaimSubmitted: 'CLAIM_SUBMITTED',
  notifClaimDecided: 'CLAIM_DECIDED',
  notifPreauthorizationRequested: 'PREAUTHORIZATION_REQUESTED',
  notifPreauthorizationDecided: 'PREAUTHORIZATION_DECIDED',
  notifComplaintAnswered: 'COVERAGE_COMPLAINT',
  notifPrivacyRequestDecided: 'PRIVACY',
  notifBreakGlassAccess: 'PRIVACY',
};

/** These say themselves of each thing for whom it is. */
const namesEach = [
  '/prescriptions',
  '/results',
  '/appointments',
  '/conference-consents',
  '/insurance',
  '/insurance?first=claims',
  '/insurance?first=authorisations',
  '/my-coverage',
  '/teleconsult/a1',
  '/photos/p1',
];

const tellAll = (payload: JsonMap) =>
  tellNotifications(
    holders,
    Object.entries(categories).map(([titleKey, category]) => ({
      id: titleKey,
      category,
      titleKey,
      payload: { appointment_id: 'a1', case_id: 'p1', ...payload },
      priority: 'normal',
      createdAt: '2027-01-31T12:10:00Z',
      read: false,
    })),
  );

test('every notice about a child names the child, and leads to a page about the child', async () => {
  const told = await tellAll({ patient_id: nathan });
  const wrong = told.filter(
    ({ titleKey, text, locations }) =>
      ![text].flat().every((each) => each.includes('Ilunga Nsimba Nathan') && !meansReader.test(each)) ||
      // What it says is whole.
      (locations.length === 0 && titleKey !== 'notifBreakGlassAccess') ||
      !locations.every((location) => location.includes(nathan) || namesEach.includes(location)),
  );
  expect(wrong).toEqual([]);
});

test('a notice that doesn’t say whom it is about lets a mother find out, and gives nobody anything', async () => {
  const told = await tellAll({});
  const wrong = told.filter(
    ({ text, locations }) =>
      ![text].flat().every((each) => /voyez pour qui|see for whom/.test(each) && !meansReader.test(each)) ||
      !locations.every((location) => ['/family', '/consult-now', ...namesEach].includes(location)),
  );
  expect(wrong).toEqual([]);
});

test('for a day and a night a mother reads of each notice whether it is about her or her child', async () => {
  const doctor = await signedInDevice(sandbox, 'doctor');
  for (const p_patient of [nathan, seedId('patient PATIENT')]) {
    const p_plan = await doctor.call('create_monitoring_plan', {
      p_patient,
      p_program: 'OTHER',
      p_title: 'Fièvre',
      p_items: [{ type: 'BODY_TEMPERATURE', per_day: 1, times: ['08:00'] }],
      p_instructions: null,
    });
    await doctor.call('configure_monitoring_reminders', {
      p_plan,
      p_items: null,
      p_tolerance_minutes: 30,
      p_max_reminders: 1,
      p_interval_minutes: 60,
      p_notify_patient: true,
      p_notify_representatives: true,
      p_notify_care_team: true,
      p_escalate_after: 2,
    });
  }
  for (let hour = 0; hour < 24; hour += 2) {
    now += 2 * 3_600_000;
    // Whoever looks brings everything up to date.
    await device.signIn('patient@tuvela.test');
    await device.rest.from('medication_doses').select('id').throwOnError();
    await device.call('monitoring_notification_log', { p_patient: nathan, p_days: 14 });
  }
  const rows = (await NotificationService.list({ unread: true })).filter(
    ({ titleKey }) => titleKey in categories,
  );
  const told = await tellNotifications(holders, rows);
  const ofChild = told.filter(({ payload }) => payload.patient_id === nathan);
  const ofHerself = told.filter((row) => !ofChild.includes(row));
  for (const key of ['notifMonitoringPlan', 'notifMeasurementReminder', 'notifDoseReminder']) {
    expect(ofChild.map(({ titleKey }) => titleKey)).toContain(key);
    expect(ofHerself.map(({ titleKey }) => titleKey)).toContain(key);
  }
  expect(ofChild.filter(({ text }) => !text[0]?.includes('Nathan'))).toEqual([]);
  expect(ofHerself.filter(({ text }) => /Nathan|voyez pour qui/.test(text[0] ?? ''))).toEqual([]);
});
