import type { ReactNode } from 'react';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcRoundAirportShuttle from '~icons/ic/round-airport-shuttle';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundHealing from '~icons/ic/round-healing';
import IcRoundHealthAndSafety from '~icons/ic/round-health-and-safety';
import IcRoundLocalHospital from '~icons/ic/round-local-hospital';
import IcRoundLocalPharmacy from '~icons/ic/round-local-pharmacy';
import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import IcRoundPerson from '~icons/ic/round-person';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import type { PickLocalized } from '../text/language';
import type { Tone } from '../text/tone';

export interface AccountKindBadge {
  icon: ReactNode;
  tone: Tone;
}

interface Kind extends AccountKindBadge {
  french: string;
  english: string;
}

const kind = (french: string, english: string, icon: ReactNode, tone: Tone): Kind => ({
  french,
  english,
  icon,
  tone,
});

const patient = kind('Patient', 'Patient', <IcRoundPerson />, 'blue');

const kinds = new Map<string | null | undefined, Kind>([
  ['DOCTOR', kind('Médecin', 'Doctor', <IcRoundMedicalServices />, 'teal')],
  ['NURSE', kind('Infirmier / Infirmière', 'Nurse', <IcRoundHealing />, 'pink')],
  ['MIDWIFE', kind('Sage-femme', 'Midwife', <IcRoundPregnantWoman />, 'magenta')],
  ['PARAMEDIC', kind('Ambulancier', 'Paramedic', <IcOutlineMedicalServices />, 'vermilion')],
  ['PHARMACY', kind('Pharmacie', 'Pharmacy', <IcRoundLocalPharmacy />, 'green')],
  ['LABORATORY', kind('Laboratoire', 'Laboratory', <IcRoundBiotech />, 'violet')],
  ['HOSPITAL', kind('Hôpital / Clinique', 'Hospital / Clinic', <IcRoundLocalHospital />, 'navy')],
  ['AMBULANCE', kind("Service d'ambulances", 'Ambulance service', <IcRoundAirportShuttle />, 'red')],
  ['INSURANCE', kind('Assurance / Mutuelle', 'Insurance / Mutual', <IcRoundHealthAndSafety />, 'orange')],
]);

/** What an account is, or somebody's profession; whatever has no name of its own is a patient. */
export function accountKindLabel(pickLocalized: PickLocalized, code: string | null | undefined): string {
  const { french, english } = kinds.get(code) ?? patient;
  return pickLocalized(french, english);
}

export const accountKindBadge = (code: string | null | undefined): AccountKindBadge =>
  kinds.get(code) ?? patient;
