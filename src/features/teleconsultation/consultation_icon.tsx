import type { ComponentType } from 'react';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcOutlinePhone from '~icons/ic/outline-phone';
import IcOutlineVideocam from '~icons/ic/outline-videocam';

const icons: Record<string, ComponentType> = { AUDIO: IcOutlinePhone, IN_PERSON: IcOutlineLocalHospital };

/** How both sides met. */
export function ConsultationIcon({ mode }: { mode: string | null }) {
  const Icon = icons[mode ?? ''] ?? IcOutlineVideocam;
  return <Icon />;
}
