import type { NotificationCategory } from '../../../../contract/connect/notification_category';
import type { JsonMap } from '../../../core/backend/json_map';
import type { PageLocation, PagePath } from '../../../core/navigation/paths';
import { isCareTeamKey, reader, type Whom } from './whom';

/** The page of a category, and above it the one that shows what is meant, where that page doesn't. */
type Opened = PageLocation | null | readonly [page: PageLocation, above: PageLocation];

type Rule<Answer = Opened> = (titleKey: string, payload: JsonMap, whom: Whom) => Answer;

/** One location for the notification that is named, another one for the rest of its category. */
const when =
  (key: string, location: Opened, otherwise: Opened): Rule =>
  (titleKey) =>
    titleKey === key ? location : otherwise;

/** What is due for each of the family stands in one list. */
const family = '/family';

/** Her own page, or the one of a child: no tap about somebody else ends in her record. */
const toOwn =
  (own: Opened, ofChild = (id: string): PageLocation => `/family/${id}`): Rule =>
  (_titleKey, _payload, whom) =>
    whom.is === 'family' ? ofChild(encodeURIComponent(whom.id)) : whom.is === 'someone' ? family : own;

/** A colleague may have dealt with it already, and then it stands in no list any more: the patient's page opens above. */
const toListAndPatient =
  (list: PageLocation): Rule =>
  (_titleKey, _payload, whom) =>
    whom.is === 'patient' && whom.id ? [list, `/pro/patients/${encodeURIComponent(whom.id)}`] : list;

const toWorklistAndPatient = toListAndPatient('/pro/worklist');

const toWorklistOr =
  (otherwise: Rule): Rule =>
  (titleKey, payload, whom) =>
    (isCareTeamKey(titleKey) ? toWorklistAndPatient : otherwise)(titleKey, payload, whom);

/** Where a page for each item lies below. */
type ParentPath<Path = PagePath> = Path extends `${infer Parent}/:${string}` ? Parent : never;

/** The page of what the payload names, or another one when it names nothing. */
const toItem =
  <Otherwise extends PageLocation | null>(
    parent: ParentPath,
    key: string,
    otherwise: Otherwise,
  ): Rule<PageLocation | Otherwise> =>
  (_titleKey, payload) => {
    const id = payload[key];
    return typeof id === 'string' && id !== '' ? `${parent}/${encodeURIComponent(id)}` : otherwise;
  };

const toPhoto: Rule = (titleKey, payload) => {
  const parent = titleKey === 'notifPhotoCaseToReview' ? '/pro/photos' : '/photos';
  return toItem(parent, 'case_id', null)(titleKey, payload, reader);
};

const toMeasurements = toWorklistOr(toOwn('/measurements'));
const toMedicines = toWorklistOr(toOwn('/medications'));
/** Nothing is due yet, so the child's page wouldn't show it. */
const toTreatments = toWorklistOr(toOwn('/medications', (id) => `/medications?patient=${id}&acting`));

const toPrivacyCentre = toOwn('/records/privacy', (id) => `/records/privacy?patient=${id}&acting`);
const toConsultations = toOwn(
  '/records/consultations',
  (id) => `/records/consultations?patient=${id}&acting`,
);
const toPatientOr =
  (otherwise: Rule): Rule =>
  (titleKey, payload, whom) =>
    whom.is === 'patient' && whom.id
      ? `/pro/patients/${encodeURIComponent(whom.id)}`
      : otherwise(titleKey, payload, whom);
/** Where it isn't said for whom, the page itself asks. */
const toImmediateConsultation: Rule = (_titleKey, _payload, whom) =>
  whom.is === 'family' ? `/consult-now?patient=${encodeURIComponent(whom.id)}&acting` : '/consult-now';
const toTimelineOf = (id: string): PageLocation => `/records/timeline?patient=${id}&acting`;
const toRecord = toOwn('/records', toTimelineOf);
/** What somebody was told when she left the hospital is the newest entry of her timeline. */
const toInstructions = toOwn(['/records', '/records/timeline'], toTimelineOf);

/** What an organisation has answered stands among the requests of whoever has asked; a new one, at the organisation. */
const toAnsweredSupport = toOwn(
  '/oncology/support?tab=requests',
  (id) => `/oncology/support?tab=requests&patient=${id}&acting`,
);
const toSupport: Rule = (titleKey, payload, whom) =>
  titleKey === 'notifOncoSupportAnswered' ? toAnsweredSupport(titleKey, payload, whom) : '/oncology/support';

/** Whoever ordered the tests has it among her tasks; whose blood it is goes back with her request. */
const toSpecimens: Rule = (_titleKey, _payload, { is }) => (is === 'patient' ? '/pro/worklist' : '/results');

/** What has become of a task that she has given to somebody else stands among those that she has created. */
const toTasks: Rule = (titleKey) =>
  ['notifTaskDone', 'notifTaskNotDone', 'notifTaskEscalated'].includes(titleKey)
    ? '/tasks?tab=created'
    : '/tasks?tab=mine';

/** One of the services that she works for, or her own missions. */
const toTransport: Rule = (titleKey, { org_id: id }) => {
  if (typeof id === 'string') return `/transport?view=${encodeURIComponent(id)}`;
  return titleKey === 'notifTransportAssigned' ? '/transport?view=OWN' : '/transport';
};

/** Of the organisation that was told: somebody may run several. */
const toCoverage =
  (tab: 'agreements' | 'complaints' | 'invoices'): Rule =>
  (_titleKey, { org_id: id }) =>
    `/coverage?tab=${tab}${typeof id === 'string' ? `&org=${encodeURIComponent(id)}` : ''}`;

const toComplaints: Rule = (titleKey, ...told) =>
  titleKey === 'notifComplaintAnswered' ? '/my-coverage' : toCoverage('complaints')(titleKey, ...told);

/** By what a title speaks of, the tab of the facility's console that shows it; the first one counts. */
const tabsOfFacility = [
  ['Trainee', 'trainees'],
  ['Staff', 'staff'],
  ['Doc', 'documents'],
  ['Planned', 'stays&stays=PLANNED'],
] as const;

const toDeclaration = toItem('/facility/staff', 'declaration_id', null);
const toOwnDeclaration: Rule = (...told) => {
  const declaration = toItem('/my-staff-declarations', 'declaration_id', null)(...told);
  return declaration ? ['/my-staff-declarations', declaration] : '/my-staff-declarations';
};

const toFacility: Rule = (titleKey, payload, whom) => {
  if (titleKey === 'notifMyStaffDeclarationDecided') return toOwnDeclaration(titleKey, payload, whom);
  const { org_id: id, tab: named } = payload;
  const spokenOf = tabsOfFacility.find(([word]) => titleKey.includes(word))?.[1] ?? 'overview';
  const tab = spokenOf === 'staff' && named === 'trainees' ? named : spokenOf;
  const page: PageLocation = `/facility?tab=${tab}${typeof id === 'string' ? `&org=${encodeURIComponent(id)}` : ''}`;
  const person = toDeclaration(titleKey, payload, whom);
  return person ? [page, person] : page;
};

/** Whoever runs a facility has no worklist of her own: who is coming stands among its planned stays. */
const toPlannedOr =
  (worklist: PageLocation): Rule =>
  (_titleKey, { org_id: id }) =>
    typeof id === 'string' ? `/facility?tab=stays&stays=PLANNED&org=${encodeURIComponent(id)}` : worklist;

/** Whoever runs an organisation answers there, and a professional in her own file, where the answers stand as well. */
const toWorkplace: Rule = (titleKey, { org_id: id }) => {
  if (titleKey === 'notifMyStaffDeclarationDecided') return '/application?workplaces';
  return titleKey === 'notifAffiliationRequest' && typeof id === 'string'
    ? ['/application', `/facility?tab=staff&org=${encodeURIComponent(id)}`]
    : '/application';
};

/** What has no page of its own leads to the child whom it is about. */
const toChild: Rule = (_titleKey, _payload, whom) =>
  whom.is === 'family' ? `/family/${encodeURIComponent(whom.id)}` : null;

const toPrivacy: Rule = (titleKey, payload, whom) =>
  titleKey === 'notifPrivacyRequestDecided' ? toPrivacyCentre(titleKey, payload, whom) : null;

const toTranscript = toItem('/records/consultations/transcript', 'transcript_id', null);
const toReport = toItem('/records/consultations/report', 'report_id', null);

const toMedical: Rule = (titleKey, ...told) => {
  if (titleKey !== 'notifItemShared') return toConsultations(titleKey, ...told);
  const shown = toTranscript(titleKey, ...told) ?? toReport(titleKey, ...told);
  return shown && `${shown}?pro`;
};

/** Whoever runs several pharmacies finds the order in that one. */
const toOrders: Rule = (_titleKey, { org_id: id }) =>
  typeof id === 'string' ? ['/pro', `/pro/pharmacy/${encodeURIComponent(id)}/orders`] : '/pro';

const toAnyOther = toWorklistOr(toChild);

const rules: Record<NotificationCategory, PageLocation | Rule> = {
  MEDICAL: toMedical,
  PRIVACY: toPrivacy,
  CONNECT_MESSAGE: toItem('/connect', 'conversation_id', '/connect'),
  CALL_INCOMING: '/connect',
  CALL_MISSED: '/connect',
  PRESCRIPTION_AVAILABLE: '/prescriptions',
  PRESCRIPTION_REVOKED: '/prescriptions',
  SUBSTITUTION_REQUESTED: '/prescriptions',
  SUBSTITUTION_ANSWERED: '/prescriptions',
  PHARMACY_PURCHASE_COMPLETED: '/pro/worklist',
  PHARMACY_ORDER: toOrders,
  PHARMACY_ORDER_STATUS: '/prescriptions',
  LAB_RESULT_AVAILABLE: toPatientOr(() => '/results'),
  LAB_RESULT_CORRECTED: toPatientOr(() => '/results'),
  LAB_ORDER_CREATED: '/results',
  LAB_CRITICAL_ESCALATION: toWorklistAndPatient,
  LAB_CRITICAL_UNACKNOWLEDGED: toWorklistAndPatient,
  LAB_SPECIMEN: toSpecimens,
  MEASUREMENT_ALERT: toMeasurements,
  MEASUREMENT_REMEASURE: toMeasurements,
  MONITORING_PLAN: toMeasurements,
  MONITORING_REMINDER: toMeasurements,
  MONITORING_ESCALATION: toWorklistAndPatient,
  AI_OUTPUT: () => null,
  DOSE_REMINDER: toMedicines,
  ADHERENCE_ALERT: toMedicines,
  TREATMENT_STARTED: toTreatments,
  TREATMENT_STOPPED: toTreatments,
  ONCO_SUPPORT: toSupport,
  VACCINATION_REMINDER: toOwn('/family'),
  PHOTO_CASE: toPhoto,
  FOLLOW_REQUEST: '/pro-follow-requests',
  FOLLOW_REQUEST_ANSWERED: toPatientOr(toOwn('/choose-doctor')),
  APPOINTMENT_REQUEST: '/pro/agenda',
  APPOINTMENT_CONFIRMED: '/appointments',
  APPOINTMENT_DECLINED: '/appointments',
  APPOINTMENT_RESCHEDULED: '/appointments',
  IMMEDIATE_CONSULTATION_REQUEST: '/pro/agenda',
  IMMEDIATE_CONSULTATION_EXPIRED: toImmediateConsultation,
  CONSULTATION_STARTING: toItem('/teleconsult', 'appointment_id', '/appointments'),
  CASE_CONFERENCE_INVITE: '/case-conferences',
  CONFERENCE_CONSENT: '/conference-consents',
  CONFERENCE_CONSENT_ANSWER: '/case-conferences',
  CARE_TASK: toTasks,
  CLINICAL_ALERT: toListAndPatient('/tasks?tab=alerts'),
  TRANSPORT_MISSION: toTransport,
  EMERGENCY_ALERT: '/pro/responder',
  EMERGENCY_NO_RESPONDER: when('notifEmergencyNoResponderAdmin', '/pro/regulation', '/emergency'),
  EMERGENCY_ACCEPTED: when('notifEmergencyTaken', '/pro/responder', '/emergency'),
  EMERGENCY_STATUS: when('notifEmergencyTaken', '/pro/responder', '/emergency'),
  EMERGENCY_TAKEN: when('notifEmergencyTaken', '/pro/responder', '/emergency'),
  EMERGENCY_HANDOVER: toPlannedOr('/pro/worklist'),
  TRANSFER_REQUESTED: '/pro/worklist',
  // A ward asks too: whom the facility has declined is there again, and an emergency in this list.
  TRANSFER_DECIDED: toPlannedOr('/pro/worklist'),
  HOSPITAL_ADMISSION: toRecord,
  HOSPITAL_DISCHARGE: toInstructions,
  FACILITY_ADMIN: toFacility,
  AFFILIATION: toWorkplace,
  COVERAGE_AGREEMENT: toCoverage('agreements'),
  COVERAGE_COMPLAINT: toComplaints,
  PROVIDER_INVOICE: toCoverage('invoices'),
  EMPLOYER_PROGRAM: '/employer',
  INSURANCE_SUBSCRIPTION: when('notifInsuranceSubscriptionRequest', '/insurer', '/insurance'),
  INSURANCE_MEMBERSHIP_PROPOSED: '/insurance',
  CLAIM_SUBMITTED: '/insurance?first=claims',
  CLAIM_DECIDED: '/insurance?first=claims',
  PREAUTHORIZATION_REQUESTED: '/insurance?first=authorisations',
  PREAUTHORIZATION_DECIDED: '/insurance?first=authorisations',
  PAYMENT_SUCCEEDED: toItem('/billing/receipts', 'receipt_id', '/billing'),
  // Without that document she isn't paid.
  PAYOUT_PAID: when('notifDocumentsRequested', ['/billing', '/payments/kelapo'], '/billing'),
  REFUND_PAID: '/billing',
  ACCOUNT: toAnyOther,
  ADVERSE_EVENT: toAnyOther,
  AI_ORIENTATION: toAnyOther,
  PHARMACY_REGISTRY: toAnyOther,
};

const isKnown = (category: string): category is NotificationCategory => Object.hasOwn(rules, category);

/** The locations that a notification opens, each above the one before; none when there is nothing to open. */
export function notificationRoute(
  category: string,
  titleKey: string,
  payload: JsonMap,
  whom: Whom = reader,
): readonly PageLocation[] {
  // Relatives are told that something happened; the patient's own pages stay closed to those who don't act for her.
  if (titleKey.startsWith('notifCaregiver') && whom.is !== 'family' && whom.is !== 'someone') return [];
  // There the answer stands, with the button for an emergency.
  if (titleKey === 'notifAiUrgentOrientation') return ['/assistant'];
  const rule = isKnown(category) ? rules[category] : toAnyOther;
  const opened = typeof rule === 'string' ? rule : rule(titleKey, payload, whom);
  if (opened == null) return [];
  return typeof opened === 'string' ? [opened] : opened;
}
