import type { AccountKind } from '../../../contract/account';
import type { EducationEntry } from '../../../contract/dossier/professional';
import {
  organisationRequiredDocuments,
  professionalRequiredDocuments,
} from '../../../contract/dossier/required_documents';
import { seedUserId } from '../../account/seeds';
import { seedId } from '../../engine/seed_id';
import type { World } from '../../engine/world';

interface Told {
  details: Record<string, unknown>;
  studies: Pick<EducationEntry, 'field_code' | 'diploma_code' | 'institution_code' | 'year'>;
  /** Of an organisation or another place. */
  workplace: string;
}

const professionals: Partial<Record<AccountKind, Told>> = {
  DOCTOR: {
    details: {
      consultation_modes: ['IN_PERSON', 'TELECONSULTATION'],
      populations: ['Adultes', 'Personnes âgées'],
      schedule: '08:00 – 16:00',
      indicative_fee: '20 000 FC',
    },
    studies: {
      field_code: 'MEDICINE',
      diploma_code: 'DOCTOR_OF_MEDICINE',
      institution_code: 'UNIKIN',
      year: 2008,
    },
    workplace: seedId('organisation HOSPITAL'),
  },
  NURSE: {
    details: { diploma_level: 'A1', competences: ['Soins généraux', 'Vaccination'] },
    studies: { field_code: 'NURSING', diploma_code: 'A1', institution_code: 'ISTM_KINSHASA', year: 2011 },
    workplace: seedId('organisation HOSPITAL'),
  },
  MIDWIFE: {
    details: {},
    studies: { field_code: 'MIDWIFERY', diploma_code: 'A1', institution_code: 'ISTM_KANANGA', year: 2009 },
    workplace: seedId('organisation Centre de santé de Tshikula'),
  },
  PARAMEDIC: {
    details: {
      dispatch_phone: '+243810000008',
      driving_license_category: 'B',
      vehicle_type: 'Ambulance médicalisée',
    },
    studies: { field_code: 'FIRST_AID', diploma_code: 'CERTIFICATE', institution_code: null, year: 2019 },
    workplace: seedId('organisation AMBULANCE'),
  },
};

const managers: Partial<Record<AccountKind, [lastName: string, firstName: string, details: object]>> = {
  HOSPITAL: [
    'MWAMBA',
    'Pascaline',
    {
      facility_type: 'GENERAL_HOSPITAL',
      medical_director: 'Kabasele Jean-Marie',
      services: ['EMERGENCY', 'MATERNITY', 'LABORATORY'],
      beds: '120',
    },
  ],
  PHARMACY: ['LUKUSA', 'Didier', { responsible_pharmacist: 'Lukusa Didier', on_duty: 'Oui, par rotation' }],
  LABORATORY: [
    'MPUTU',
    'Rachel',
    { lab_type: "Laboratoire d'analyses médicales", responsible_biologist: 'Mputu Rachel' },
  ],
  AMBULANCE: ['BAHATI', 'Espoir', { dispatch_phone: '+243810000008', service_area: 'Kinshasa' }],
  INSURANCE: ['KALENGA', 'Sylvie', { claims_contact: '+243 81 000 00 09', products: 'Formule famille' }],
};

/** What the ten accounts told when they applied, and the documents that were accepted. */
export function seedApplications({ tables, clock }: World): void {
  const createdAt = clock.now({ days: -232 });
  const accept = (holderId: string, requirements: readonly { code: string; has_expiry: boolean }[]) => {
    for (const { code, has_expiry } of requirements) {
      tables.complianceDocuments.insert({
        id: seedId(`document ${holderId} ${code}`),
        holderId,
        code,
        path: `${holderId}/${code.toLowerCase()}.jpg`,
        number: null,
        issuingAuthority: null,
        expiresOn: has_expiry ? clock.today({ days: 400 }) : null,
        status: 'ACCEPTED',
        reason: null,
        createdAt,
      });
    }
  };

  for (const [kind, { details, studies, workplace }] of Object.entries(professionals)) {
    const id = seedUserId(kind as AccountKind);
    const dateOfBirth = tables.patients.find(({ userId }) => userId === id)?.dateOfBirth;
    const professional = tables.professionals.update(id, {
      details: { date_of_birth: dateOfBirth, ...details },
    });
    accept(id, professionalRequiredDocuments(professional.profession, professional.specialtyCode));
    tables.careers.insert({
      id,
      practiceStartDate: null,
      practiceStartYear: (studies.year ?? 0) + 1,
      specialties: [],
      education: [{ ...studies, id: seedId(`studies ${kind}`), country: 'CD', status: 'VERIFIED' }],
      otherWorkplaces: [],
      mainWorkplace: workplace,
    });
  }

  for (const [kind, [lastName, firstName, details]] of Object.entries(managers)) {
    const id = seedId(`organisation ${kind}`);
    const { phone, registrationNumber } = tables.organisations.mustGet(id);
    const organisation = tables.organisations.update(id, {
      details: {
        ownership: 'PRIVATE',
        authorization_number: registrationNumber,
        authorization_authority: 'Ministère de la Santé publique',
        ...details,
      },
    });
    accept(id, organisationRequiredDocuments(organisation.type));
    tables.organisationContacts.insert({
      id: seedId(`manager ${kind}`),
      organisationId: id,
      role: 'MANAGER',
      lastName,
      middleName: null,
      firstName,
      functionTitle: 'Gérant',
      phone,
      email: null,
    });
    tables.applicationSignatures.insert({
      id,
      signatoryName: `${lastName} ${firstName}`,
      functionTitle: 'Gérant',
      signedAt: createdAt,
    });
  }
}
