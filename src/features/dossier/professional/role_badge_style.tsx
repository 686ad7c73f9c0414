import type { ReactNode } from 'react';
import IcRoundAirportShuttle from '~icons/ic/round-airport-shuttle';
import IcRoundBadge from '~icons/ic/round-badge';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundHealing from '~icons/ic/round-healing';
import IcRoundHealthAndSafety from '~icons/ic/round-health-and-safety';
import IcRoundLocalHospital from '~icons/ic/round-local-hospital';
import IcRoundLocalPharmacy from '~icons/ic/round-local-pharmacy';
import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import type { Tone } from '../../../core/text/tone';

export interface RoleBadgeStyle {
  tone: Tone;
  icon: ReactNode;
}

const rescue: RoleBadgeStyle = { tone: 'brick', icon: <IcRoundAirportShuttle /> };

const styles = new Map<string, RoleBadgeStyle>([
  ['DOCTOR', { tone: 'royal', icon: <IcRoundMedicalServices /> }],
  ['NURSE', { tone: 'emerald', icon: <IcRoundHealing /> }],
  ['MIDWIFE', { tone: 'pink', icon: <IcRoundPregnantWoman /> }],
  ['HOSPITAL', { tone: 'ink', icon: <IcRoundLocalHospital /> }],
  ['PHARMACY', { tone: 'purple', icon: <IcRoundLocalPharmacy /> }],
  ['LABORATORY', { tone: 'ocean', icon: <IcRoundBiotech /> }],
  ['AMBULANCE', rescue],
  ['PARAMEDIC', rescue],
  ['INSURANCE', { tone: 'amber', icon: <IcRoundHealthAndSafety /> }],
]);

/** The colour in which professionals and organisations find everything of their role. */
export const roleBadgeStyle = (kind: string): RoleBadgeStyle =>
  styles.get(kind) ?? { tone: 'royal', icon: <IcRoundBadge /> };
