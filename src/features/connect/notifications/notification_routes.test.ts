import { expect, test } from 'vitest';
import { notificationRoute } from './notification_routes';
import type { Whom } from './whom';

test.each([
  ['CONNECT_MESSAGE', 'notifConnectMessage', { conversation_id: 'c1' }, '/connect/c1'],
  ['CONNECT_MESSAGE', 'notifConnectMessage', { conversation_id: 7 }, '/connect'],
  ['CONNECT_MESSAGE', 'notifConnectMessage', { conversation_id: '../x?y#z' }, '/connect/..%2Fx%3Fy%23z'],
  ['CONSULTATION_STARTING', 'notifConsultationStarting', { appointment_id: '' }, '/appointments'],
  ['PAYMENT_SUCCEEDED', 'notifPaymentSucceeded', { receipt_id: 'r1' }, '/billing/receipts/r1'],
  ['PHARMACY_ORDER', 'notifPharmacyOrder', {}, '/pro'],
  ['PHARMACY_ORDER', 'notifPharmacyOrder', { org_id: 'o1' }, '/pro > /pro/pharmacy/o1/orders'],
  ['PROVIDER_INVOICE', 'notifInvoiceDecided', {}, '/coverage?tab=invoices'],
  ['PROVIDER_INVOICE', 'notifInvoiceDecided', { org_id: 'o1' }, '/coverage?tab=invoices&org=o1'],
  ['PHOTO_CASE', 'notifPhotoCaseToReview', { case_id: 'p1' }, '/pro/photos/p1'],
  ['PHOTO_CASE', 'notifPhotoCaseReviewed', { case_id: 'p1' }, '/photos/p1'],
  ['PHOTO_CASE', 'notifPhotoCaseReviewed', {}, ''],
  ['PRIVACY', 'notifPrivacyRequestDecided', {}, '/records/privacy'],
  ['MEASUREMENT_ALERT', 'notifMeasurementAlert', {}, '/measurements'],
  ['MEASUREMENT_ALERT', 'notifMeasurementAlertCareTeam', {}, '/pro/worklist'],
  ['MEASUREMENT_ALERT', 'notifCaregiverMeasurementAlert', {}, ''],
  ['DOSE_REMINDER', 'notifDoseReminder', {}, '/medications'],
  ['CLINICAL_ALERT', 'notifClinicalAlert', {}, '/tasks?tab=alerts'],
  ['CARE_TASK', 'notifTaskAssigned', {}, '/tasks?tab=mine'],
  ['CARE_TASK', 'notifTaskNotDone', {}, '/tasks?tab=created'],
  ['ONCO_SUPPORT', 'notifOncoSupportRequest', {}, '/oncology/support'],
  ['ONCO_SUPPORT', 'notifOncoSupportAnswered', {}, '/oncology/support?tab=requests'],
  ['EMERGENCY_STATUS', 'notifEmergencyTaken', {}, '/pro/responder'],
  ['TRANSFER_DECIDED', 'notifTransferDecided', {}, '/pro/worklist'],
  ['TRANSFER_DECIDED', 'notifTransferDecided', { org_id: 'o1' }, '/facility?tab=stays&stays=PLANNED&org=o1'],
  ['HOSPITAL_DISCHARGE', 'notifHospitalDischarge', {}, '/records > /records/timeline'],
  ['EMERGENCY_NO_RESPONDER', 'notifEmergencyNoResponder', {}, '/emergency'],
  ['MEDICAL', 'notifItemShared', { patient_id: 'c1' }, ''],
  ['MEDICAL', 'notifItemShared', { report_id: 'r1' }, '/records/consultations/report/r1?pro'],
  ['MEDICAL', 'notifItemShared', { transcript_id: 't1' }, '/records/consultations/transcript/t1?pro'],
  ['MEDICAL', 'notifReportSigned', {}, '/records/consultations'],
  ['FACILITY_ADMIN', 'notifFacilityDocExpiring', { org_id: 'o1' }, '/facility?tab=documents&org=o1'],
  ['FACILITY_ADMIN', 'notifDocumentsRequested', { org_id: 'o1' }, '/facility?tab=documents&org=o1'],
  ['FACILITY_ADMIN', 'notifStaffDocExpiring', {}, '/facility?tab=staff'],
  [
    'FACILITY_ADMIN',
    'notifStaffDocExpiring',
    { declaration_id: 'd1' },
    '/facility?tab=staff > /facility/staff/d1',
  ],
  [
    'FACILITY_ADMIN',
    'notifStaffDeclarationSubmitted',
    { org_id: 'o1', tab: 'trainees' },
    '/facility?tab=trainees&org=o1',
  ],
  ['ANOTHER', 'notifAiUrgentOrientation', {}, '/assistant'],
  ['AFFILIATION', 'notifAffiliationRequest', { org_id: 'o1' }, '/application > /facility?tab=staff&org=o1'],
  ['TRANSPORT_MISSION', 'notifAffiliationRequest', { org_id: 'o1' }, '/transport?view=o1'],
  ['TRANSPORT_MISSION', 'notifTransportAssigned', {}, '/transport?view=OWN'],
  ['AFFILIATION', 'notifAffiliationToConfirm', {}, '/application'],
  ['AFFILIATION', 'notifMyStaffDeclarationDecided', {}, '/application?workplaces'],
  ['EMERGENCY_HANDOVER', 'notifEmergencyHandover', {}, '/pro/worklist'],
  [
    'EMERGENCY_HANDOVER',
    'notifEmergencyHandover',
    { org_id: 'h' },
    '/facility?tab=stays&stays=PLANNED&org=h',
  ],
  ['FACILITY_ADMIN', 'notifPlannedAdmissionsToday', {}, '/facility?tab=stays&stays=PLANNED'],
  ['FACILITY_ADMIN', 'notifMyStaffDeclarationDecided', {}, '/my-staff-declarations'],
  [
    'FACILITY_ADMIN',
    'notifMyStaffDeclarationDecided',
    { declaration_id: 'd1' },
    '/my-staff-declarations > /my-staff-declarations/d1',
  ],
  ['NOT_KNOWN_YET', 'notifTreatmentInterruption', {}, '/pro/worklist'],
  ['constructor', 'notifTest', {}, ''],
])('%s with %s and %j opens %s', (category, titleKey, payload, location) => {
  expect(notificationRoute(category, titleKey, payload).join(' > ')).toBe(location);
});

const child: Whom = { is: 'family', id: 'c1', name: 'Nathan' };
const someone: Whom = { is: 'someone' };

test.each<[category: string, titleKey: string, Whom, string]>([
  ['DOSE_REMINDER', 'notifDoseReminder', child, '/family/c1'],
  ['TREATMENT_STARTED', 'notifTreatmentStarted', child, '/medications?patient=c1&acting'],
  ['MONITORING_REMINDER', 'notifMeasurementReminder', child, '/family/c1'],
  ['MEASUREMENT_ALERT', 'notifMeasurementUrgent', child, '/family/c1'],
  ['MEASUREMENT_ALERT', 'notifCaregiverMeasurementAlert', child, '/family/c1'],
  ['FOLLOW_REQUEST_ANSWERED', 'notifFollowAccepted', child, '/family/c1'],
  [
    'FOLLOW_REQUEST_ANSWERED',
    'notifFollowDeclined',
    { is: 'patient', id: 'p1', name: null },
    '/pro/patients/p1',
  ],
  ['PRIVACY', 'notifPrivacyRequestDecided', child, '/records/privacy?patient=c1&acting'],
  ['PRIVACY', 'notifBreakGlassAccess', child, ''],
  [
    'LAB_RESULT_AVAILABLE',
    'notifLabResultAvailable',
    { is: 'patient', id: 'p1', name: null },
    '/pro/patients/p1',
  ],
  ['AI_OUTPUT', 'notifAiOutputReady', { is: 'patient', id: 'p1', name: null }, ''],
  ['MEDICAL', 'notifReportSigned', child, '/records/consultations?patient=c1&acting'],
  ['HOSPITAL_DISCHARGE', 'notifHospitalDischarge', child, '/records/timeline?patient=c1&acting'],
  ['ONCO_SUPPORT', 'notifOncoSupportAnswered', child, '/oncology/support?tab=requests&patient=c1&acting'],
  [
    'MEASUREMENT_ALERT',
    'notifMeasurementAlertCareTeam',
    { is: 'patient', id: 'p1', name: null },
    '/pro/worklist > /pro/patients/p1',
  ],
  ['DOSE_REMINDER', 'notifDoseReminder', someone, '/family'],
  ['MEASUREMENT_ALERT', 'notifMeasurementUrgent', someone, '/family'],
  ['MONITORING_ESCALATION', 'notifMeasurementEscalation', someone, '/pro/worklist'],
  [
    'MONITORING_ESCALATION',
    'notifMeasurementEscalation',
    { is: 'patient', id: 'p1', name: null },
    '/pro/worklist > /pro/patients/p1',
  ],
])('%s with %s about %j opens %s', (category, titleKey, whom, location) => {
  expect(notificationRoute(category, titleKey, {}, whom).join(' > ')).toBe(location);
});
