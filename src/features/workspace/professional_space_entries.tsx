import type { ReactNode } from 'react';
import IcOutlineBiotech from '~icons/ic/outline-biotech';
import IcOutlineEmergency from '~icons/ic/outline-emergency';
import IcOutlineHealthAndSafety from '~icons/ic/outline-health-and-safety';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcOutlineLocalPharmacy from '~icons/ic/outline-local-pharmacy';
import IcOutlineLocalShipping from '~icons/ic/outline-local-shipping';
import IcOutlinePeople from '~icons/ic/outline-people';
import IcOutlinePhotoLibrary from '~icons/ic/outline-photo-library';
import IcOutlineSupportAgent from '~icons/ic/outline-support-agent';
import IcRoundCalendarMonth from '~icons/ic/round-calendar-month';
import IcRoundChecklist from '~icons/ic/round-checklist';
import IcRoundQrCodeScanner from '~icons/ic/round-qr-code-scanner';
import { desksOf } from '../../core/account/desks';
import type { WorkspaceAccess } from '../../core/account/workspace_access';
import type { PageLocation } from '../../core/navigation/paths';
import type { Wording } from '../../core/text/wording';

export interface ProfessionalSpaceEntry {
  icon: ReactNode;
  title: Wording;
  subtitle: Wording;
  opens: PageLocation;
}

const clinicalEntries: ProfessionalSpaceEntry[] = [
  {
    icon: <IcRoundChecklist />,
    title: ['Mes tâches', 'My tasks'],
    subtitle: ['Ce qui attend votre action, par urgence', 'What needs your action, by urgency'],
    opens: '/pro/worklist',
  },
  {
    icon: <IcRoundQrCodeScanner />,
    title: ['Lire une carte médicale', 'Read a medical card'],
    subtitle: ["Scanner le code QR d'un patient", "Scan a patient's QR code"],
    opens: '/pro/read-card',
  },
  {
    icon: <IcOutlinePhotoLibrary />,
    title: ['Photos à examiner', 'Photos to review'],
    subtitle: ['Photos envoyées par vos patients', 'Photos sent by your patients'],
    opens: '/pro/photos',
  },
  {
    icon: <IcOutlinePeople />,
    title: ['Mes patients', 'My patients'],
    subtitle: ['Relation de soins et consentement en cours', 'Active care relationship and consent'],
    opens: '/pro/patients',
  },
  {
    icon: <IcRoundCalendarMonth />,
    title: ['Mon agenda', 'My schedule'],
    subtitle: ['Demandes de rendez-vous et consultations', 'Appointment requests and consultations'],
    opens: '/pro/agenda',
  },
];

/** Where organisations work that have neither patients nor a desk here. */
export const organisationPages: (Omit<ProfessionalSpaceEntry, 'subtitle'> & { types: readonly string[] })[] =
  [
    {
      types: ['AMBULANCE_SERVICE'],
      icon: <IcOutlineLocalShipping />,
      title: ['Transport sanitaire', 'Transport'],
      opens: '/transport',
    },
    {
      types: ['INSURANCE', 'MUTUAL'],
      icon: <IcOutlineHealthAndSafety />,
      title: ['Espace assureur', 'Insurer space'],
      opens: '/insurer',
    },
  ];

/** Everything that the person may open as a professional. */
export function professionalSpaceEntries(access: WorkspaceAccess): ProfessionalSpaceEntry[] {
  const { verifiedProfessional, organisations, eligibleResponder, responderAvailable, roles, departments } =
    access;
  return [
    ...(verifiedProfessional ? clinicalEntries : []),
    ...desksOf(organisations.filter(({ verified }) => verified)).map(
      ({ at, name, opens }): ProfessionalSpaceEntry => ({
        ...(at === 'pharmacy'
          ? { icon: <IcOutlineLocalPharmacy />, title: ['Pharmacie', 'Pharmacy'] }
          : { icon: <IcOutlineBiotech />, title: ['Laboratoire', 'Laboratory'] }),
        subtitle: name,
        opens,
      }),
    ),
    ...(eligibleResponder
      ? [
          {
            icon: <IcOutlineEmergency />,
            title: ["Répondant d'urgence", 'Emergency responder'],
            subtitle: responderAvailable ? ['Disponible', 'Available'] : ['Indisponible', 'Unavailable'],
            opens: '/pro/responder',
          } satisfies ProfessionalSpaceEntry,
        ]
      : []),
    ...(roles.includes('MEDICAL_ADMIN')
      ? [
          {
            icon: <IcOutlineSupportAgent />,
            title: ['Régulation des urgences', 'Emergency dispatch'],
            subtitle: [
              'Urgences ouvertes, sans répondant ou en cours',
              'Open emergencies, without a responder or in progress',
            ],
            opens: '/pro/regulation',
          } satisfies ProfessionalSpaceEntry,
        ]
      : []),
    ...departments.map(
      ({ departmentId, name, orgName }): ProfessionalSpaceEntry => ({
        icon: <IcOutlineLocalHospital />,
        title: name,
        subtitle: orgName,
        opens: `/pro/department/${departmentId}`,
      }),
    ),
  ];
}
