import type { JsonMap } from '../../../core/backend/json_map';
import type { PageLocation, PagePath } from '../../../core/navigation/paths';

type Rule = (titleKey: string, payload: JsonMap) => PageLocation | null;

/** Such notifications go to the professionals of a patient, not to the patient. */
const isCareTeamKey = (titleKey: string): boolean =>
  titleKey.includes('CareTeam') ||
  titleKey === 'notifAdverseEventReported' ||
  titleKey === 'notifTreatmentInterruption';

/** One location for the notification that is named, another one for the rest of its category. */
const when =
  (key: string, location: PageLocation | null, otherwise: PageLocation | null): Rule =>
  (titleKey) =>
    titleKey === key ? location : otherwise;

const toWorklistOr =
  (location: PageLocation | null): Rule =>
  (titleKey) =>
    isCareTeamKey(titleKey) ? '/pro/worklist' : location;

/** Where a page for each item lies below. */
type ParentPath<Path = PagePath> = Path extends `${infer Parent}/:${string}` ? Parent : never;

/** The page of what the payload names, or another one when it names nothing. */
const toItem =
  (parent: ParentPath, key: string, otherwise: PageLocation | null): Rule =>
  (_titleKey, payload) => {
    const id = payload[key];
    return typeof id === 'string' && id !== '' ? `${parent}/${encodeURIComponent(id)}` : otherwise;
  };

const toPhoto: Rule = (titleKey, payload) => {
  const parent = titleKey === 'notifPhotoCaseToReview' ? '/pro/photos' : '/photos';
  return toItem(parent, 'case_id', null)(titleKey, payload);
};

/** The doses of a child are reached from the child's own page. */
const toDoses: Rule = (titleKey, payload) =>
  isCareTeamKey(titleKey)
    ? '/pro/worklist'
    : toItem('/family', 'patient_id', '/medications')(titleKey, payload);

/** What is about a child stands on the child's own page. */
const toPatients = (
  location: '/records/privacy' | '/records/consultations',
  { patient_id: id }: JsonMap,
): PageLocation => (typeof id === 'string' ? `${location}?patient=${encodeURIComponent(id)}` : location);

/** What an organisation has answered stands among the requests of whoever has asked; a new one, at the organisation. */
const toSupport: Rule = (titleKey, { patient_id: id }) => {
  if (titleKey !== 'notifOncoSupportAnswered') return '/oncology/support';
  const about = typeof id === 'string' ? (`&patient=${encodeURIComponent(id)}&acting` as const) : '';
  return `/oncology/support?tab=requests${about}`;
};

/** By what a title speaks of, the tab of the facility's console that shows it; the first one counts. */
const tabsOfFacility = [
  ['Trainee', 'trainees'],
  ['Staff', 'staff'],
  ['Doc', 'documents'],
  ['Planned', 'stays&stays=PLANNED'],
] as const;

const toFacility: Rule = (titleKey, { org_id: id, tab: named }) => {
  if (titleKey === 'notifMyStaffDeclarationDecided') return '/my-staff-declarations';
  const spokenOf = tabsOfFacility.find(([word]) => titleKey.includes(word))?.[1] ?? 'overview';
  const tab = spokenOf === 'staff' && named === 'trainees' ? named : spokenOf;
  return `/facility?tab=${tab}${typeof id === 'string' ? `&org=${encodeURIComponent(id)}` : ''}`;
};

const toPrivacyCentre: Rule = (titleKey, payload) =>
  titleKey === 'notifPrivacyRequestDecided' ? toPatients('/records/privacy', payload) : null;

const toConsultations: Rule = (titleKey, payload) =>
  titleKey === 'notifItemShared'
    ? toItem('/records/consultations/transcript', 'transcript_id', '/pro-reports')(titleKey, payload)
    : toPatients('/records/consultations', payload);

const rules = new Map<string, PageLocation | Rule>([
  ['MEDICAL', toConsultations],
  ['PRIVACY', toPrivacyCentre],
  ['CONNECT_MESSAGE', toItem('/connect', 'conversation_id', '/connect')],
  ['CALL_INCOMING', '/connect'],
  ['CALL_MISSED', '/connect'],
  ['PRESCRIPTION_AVAILABLE', '/prescriptions'],
  ['PRESCRIPTION_REVOKED', '/prescriptions'],
  ['SUBSTITUTION_REQUESTED', '/prescriptions'],
  ['SUBSTITUTION_ANSWERED', '/prescriptions'],
  ['PHARMACY_PURCHASE_COMPLETED', '/pro/worklist'],
  ['PHARMACY_ORDER', '/pro'],
  ['PHARMACY_ORDER_STATUS', '/prescriptions'],
  ['LAB_RESULT_AVAILABLE', '/results'],
  ['LAB_RESULT_CORRECTED', '/results'],
  ['LAB_ORDER_CREATED', '/results'],
  ['LAB_CRITICAL_ESCALATION', '/pro/worklist'],
  ['LAB_CRITICAL_UNACKNOWLEDGED', '/pro/worklist'],
  ['LAB_SPECIMEN', '/pro/worklist'],
  ['MEASUREMENT_ALERT', toWorklistOr('/measurements')],
  ['MEASUREMENT_REMEASURE', toWorklistOr('/measurements')],
  ['MONITORING_PLAN', '/measurements'],
  ['MONITORING_REMINDER', '/measurements'],
  ['MONITORING_ESCALATION', '/pro/worklist'],
  ['DOSE_REMINDER', toDoses],
  ['ADHERENCE_ALERT', toWorklistOr('/medications')],
  ['TREATMENT_STARTED', toWorklistOr('/medications')],
  ['TREATMENT_STOPPED', toWorklistOr('/medications')],
  ['ONCO_SUPPORT', toSupport],
  ['VACCINATION_REMINDER', '/family'],
  ['PHOTO_CASE', toPhoto],
  ['FOLLOW_REQUEST', '/pro-follow-requests'],
  ['FOLLOW_REQUEST_ANSWERED', '/choose-doctor'],
  ['APPOINTMENT_REQUEST', '/pro/agenda'],
  ['APPOINTMENT_CONFIRMED', '/appointments'],
  ['APPOINTMENT_DECLINED', '/appointments'],
  ['APPOINTMENT_RESCHEDULED', '/appointments'],
  ['IMMEDIATE_CONSULTATION_REQUEST', '/pro/agenda'],
  ['IMMEDIATE_CONSULTATION_EXPIRED', '/consult-now'],
  ['CONSULTATION_STARTING', toItem('/teleconsult', 'appointment_id', '/appointments')],
  ['CASE_CONFERENCE_INVITE', '/case-conferences'],
  ['CONFERENCE_CONSENT', '/conference-consents'],
  ['CONFERENCE_CONSENT_ANSWER', '/case-conferences'],
  ['CARE_TASK', '/tasks'],
  ['CLINICAL_ALERT', '/tasks?tab=alerts'],
  ['TRANSPORT_MISSION', '/transport'],
  ['EMERGENCY_ALERT', '/pro/responder'],
  ['EMERGENCY_NO_RESPONDER', when('notifEmergencyNoResponderAdmin', '/pro/regulation', '/emergency')],
  ['EMERGENCY_ACCEPTED', when('notifEmergencyTaken', '/pro/responder', '/emergency')],
  ['EMERGENCY_STATUS', when('notifEmergencyTaken', '/pro/responder', '/emergency')],
  ['EMERGENCY_TAKEN', when('notifEmergencyTaken', '/pro/responder', '/emergency')],
  ['EMERGENCY_HANDOVER', '/pro/worklist'],
  ['TRANSFER_REQUESTED', '/pro/worklist'],
  ['TRANSFER_DECIDED', '/pro/worklist'],
  ['HOSPITAL_ADMISSION', '/records'],
  ['HOSPITAL_DISCHARGE', '/records'],
  ['FACILITY_ADMIN', toFacility],
  ['AFFILIATION', '/application'],
  ['COVERAGE_AGREEMENT', '/coverage'],
  ['COVERAGE_COMPLAINT', when('notifComplaintAnswered', '/my-coverage', '/coverage')],
  ['PROVIDER_INVOICE', '/coverage'],
  ['EMPLOYER_PROGRAM', '/employer'],
  ['INSURANCE_SUBSCRIPTION', when('notifInsuranceSubscriptionRequest', '/insurer', '/insurance')],
  ['INSURANCE_MEMBERSHIP_PROPOSED', '/insurance'],
  ['CLAIM_SUBMITTED', '/insurance'],
  ['CLAIM_DECIDED', '/insurance'],
  ['PREAUTHORIZATION_REQUESTED', '/insurance'],
  ['PREAUTHORIZATION_DECIDED', '/insurance'],
  ['PAYMENT_SUCCEEDED', toItem('/billing/receipts', 'receipt_id', '/billing')],
  ['PAYOUT_PAID', '/billing'],
  ['REFUND_PAID', '/billing'],
]);

const anyOther = toWorklistOr(null);

/** The location that a notification opens, or null when there is nothing to open. */
export function notificationRoute(category: string, titleKey: string, payload: JsonMap): PageLocation | null {
  // Relatives are told that something happened; the patient's own pages stay closed to them.
  if (titleKey.startsWith('notifCaregiver')) return null;
  const rule = rules.get(category) ?? anyOther;
  return typeof rule === 'string' ? rule : rule(titleKey, payload);
}
