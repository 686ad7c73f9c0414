import type { ReactNode } from 'react';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundChatBubble from '~icons/ic/round-chat-bubble';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundEvent from '~icons/ic/round-event';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import IcRoundNotifications from '~icons/ic/round-notifications';
import IcRoundReceiptLong from '~icons/ic/round-receipt-long';

/** By how a category begins. */
const icons = [
  ['CALL', IcRoundCall],
  ['CONNECT', IcRoundChatBubble],
  ['PRESCRIPTION', IcRoundReceiptLong],
  ['PHARMACY', IcRoundReceiptLong],
  ['LAB', IcRoundBiotech],
  ['APPOINTMENT', IcRoundEvent],
  ['MEASUREMENT', IcRoundMonitorHeart],
  ['DOSE', IcRoundMedication],
  ['TREATMENT', IcRoundMedication],
  ['ADHERENCE', IcRoundMedication],
  ['EMERGENCY', IcRoundEmergency],
] as const;

export function activityIcon(category: string): ReactNode {
  const Icon = icons.find(([beginning]) => category.startsWith(beginning))?.[1] ?? IcRoundNotifications;
  return <Icon />;
}
