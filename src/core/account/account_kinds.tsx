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
import type { Tone } from '../text/tone';
import { vocabulary } from '../text/vocabulary';

export interface AccountKindBadge {
  icon: ReactNode;
  tone: Tone;
}

/** What an account is, or somebody's profession; whatever has no name of its own is a patient. */
const kinds = vocabulary(
  {
    PATIENT: ['Patient', 'Patient', 'blue', IcRoundPerson],
    DOCTOR: ['Médecin', 'Doctor', 'teal', IcRoundMedicalServices],
    NURSE: ['Infirmier / Infirmière', 'Nurse', 'pink', IcRoundHealing],
    MIDWIFE: ['Sage-femme', 'Midwife', 'magenta', IcRoundPregnantWoman],
    PARAMEDIC: ['Ambulancier', 'Paramedic', 'vermilion', IcOutlineMedicalServices],
    PHARMACY: ['Pharmacie', 'Pharmacy', 'green', IcRoundLocalPharmacy],
    LABORATORY: ['Laboratoire', 'Laboratory', 'violet', IcRoundBiotech],
    HOSPITAL: ['Hôpital / Clinique', 'Hospital / Clinic', 'navy', IcRoundLocalHospital],
    AMBULANCE: ["Service d'ambulances", 'Ambulance service', 'red', IcRoundAirportShuttle],
    INSURANCE: ['Assurance / Mutuelle', 'Insurance / Mutual', 'orange', IcRoundHealthAndSafety],
  },
  'PATIENT',
);

export const accountKindLabel = kinds.label;

export const accountKindBadge = (code: string | null | undefined): AccountKindBadge => ({
  icon: kinds.icon(code),
  tone: kinds.tone(code),
});
