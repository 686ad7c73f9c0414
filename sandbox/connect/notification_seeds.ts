import type { AccountKind } from '../../contract/account';
import type { NotificationCategory } from '../../contract/connect/notification_category';
import { seedUserId } from '../account/seeds';
import type { Shift } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { seedConversationId } from './conversation_seeds';
import type { Notification } from './tables';

type Key = Notification['titleKey'];
type More = Partial<Pick<Notification, 'priority' | 'payload'>>;

/** What each account has been told; the patient's list is long enough for more than one page. */
export function seedNotifications({ tables, clock }: World): void {
  const tell = (kind: AccountKind, isRead: boolean) => {
    return (when: Shift, category: NotificationCategory, titleKey: Key, more: More = {}) => {
      const createdAt = clock.now(when);
      const readAt = isRead ? createdAt : null;
      const userId = seedUserId(kind);
      // What patients are told here is about themselves.
      const about: More['payload'] = kind === 'PATIENT' ? { patient_id: seedId('patient PATIENT') } : {};
      tables.notifications.insert({
        priority: 'normal',
        ...more,
        payload: { ...more.payload, ...about },
        userId,
        category,
        titleKey,
        createdAt,
        readAt,
      });
    };
  };
  const message = (name: string): More => ({ payload: { conversation_id: seedConversationId(name) } });

  const toPatient = tell('PATIENT', false);
  const knownToPatient = tell('PATIENT', true);
  toPatient({ minutes: -18 }, 'CONNECT_MESSAGE', 'notifConnectMessage', message('PATIENT DOCTOR'));
  toPatient({ hours: -5 }, 'CONNECT_MESSAGE', 'notifConnectMessage', message('PATIENT PHARMACY'));
  knownToPatient({ hours: -6, minutes: -20 }, 'PHARMACY_ORDER_STATUS', 'notifPharmacyOrderStatus');
  toPatient({ hours: -16 }, 'MEDICAL', 'notifReportSigned');
  knownToPatient({ days: -2 }, 'PRESCRIPTION_AVAILABLE', 'notifPrescriptionAvailable');
  knownToPatient({ days: -3 }, 'APPOINTMENT_CONFIRMED', 'notifAppointmentConfirmed');
  knownToPatient({ days: -4 }, 'LAB_RESULT_AVAILABLE', 'notifLabResultAvailable');
  for (let day = 5; day < 32; day++) {
    knownToPatient({ days: -day, hours: -2 }, 'DOSE_REMINDER', 'notifDoseReminder');
    knownToPatient({ days: -day, hours: -14 }, 'DOSE_REMINDER', 'notifDoseReminder');
  }
  knownToPatient({ days: -33 }, 'MEASUREMENT_ALERT', 'notifMeasurementUrgent', { priority: 'urgent' });
  knownToPatient({ days: -33, hours: -1 }, 'MONITORING_PLAN', 'notifMonitoringPlan');
  knownToPatient({ days: -240 }, 'ACCOUNT', 'notifPhoneVerified');

  const toDoctor = tell('DOCTOR', false);
  toDoctor({ minutes: -35 }, 'CONNECT_MESSAGE', 'notifConnectMessage', message('DOCTOR NURSE'));
  toDoctor({ hours: -20 }, 'APPOINTMENT_REQUEST', 'notifAppointmentRequest');
  toDoctor({ days: -1 }, 'FOLLOW_REQUEST', 'notifFollowRequest');
  tell('DOCTOR', true)({ days: -6 }, 'PAYOUT_PAID', 'notifPayoutPaid');

  tell('NURSE', false)({ hours: -1 }, 'CARE_TASK', 'notifTaskAssigned');
  tell('NURSE', true)({ days: -1 }, 'CARE_TASK', 'notifTaskDone');

  const toMidwife = tell('MIDWIFE', false);
  toMidwife({ hours: -8 }, 'CONNECT_MESSAGE', 'notifConnectMessage', message('MIDWIFE Joséphine'));
  toMidwife({ hours: -10 }, 'APPOINTMENT_RESCHEDULED', 'notifAppointmentCounterProposal');

  tell('PARAMEDIC', false)({ minutes: -50 }, 'TRANSPORT_MISSION', 'notifTransportAssigned');
  tell('PARAMEDIC', true)({ days: -2 }, 'EMERGENCY_TAKEN', 'notifEmergencyTaken', { priority: 'urgent' });
  tell('PHARMACY', false)({ hours: -7 }, 'PHARMACY_ORDER', 'notifPharmacyOrder', {
    payload: { org_id: seedId('organisation PHARMACY') },
  });
  tell('AMBULANCE', false)({ hours: -1 }, 'TRANSPORT_MISSION', 'notifTransportRequested');
  tell('INSURANCE', false)({ days: -1 }, 'COVERAGE_COMPLAINT', 'notifCoverageComplaint');
}
