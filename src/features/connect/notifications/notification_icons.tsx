import type { ReactNode } from 'react';
import IcRoundAlarm from '~icons/ic/round-alarm';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundLocalHospital from '~icons/ic/round-local-hospital';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import IcRoundNotificationsNone from '~icons/ic/round-notifications-none';
import IcRoundShield from '~icons/ic/round-shield';

/** By the first word of the category. */
const icons = new Map([
  ['EMERGENCY', IcRoundEmergency],
  ['CONNECT', IcRoundChatBubbleOutline],
  ['CALL', IcRoundChatBubbleOutline],
  ['PRESCRIPTION', IcRoundMedication],
  ['SUBSTITUTION', IcRoundMedication],
  ['PHARMACY', IcRoundMedication],
  ['LAB', IcRoundBiotech],
  ['MEASUREMENT', IcRoundMonitorHeart],
  ['DOSE', IcRoundAlarm],
  ['ADHERENCE', IcRoundAlarm],
  ['TREATMENT', IcRoundAlarm],
  ['HOSPITAL', IcRoundLocalHospital],
  ['TRANSFER', IcRoundLocalHospital],
  ['CLAIM', IcRoundShield],
  ['PREAUTHORIZATION', IcRoundShield],
  ['INSURANCE', IcRoundShield],
]);

export function notificationIcon(category: string): ReactNode {
  const Icon = icons.get(category.split('_', 1)[0] ?? '') ?? IcRoundNotificationsNone;
  return <Icon aria-hidden="true" />;
}
