import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { oncologyPatientId, oncologyPatientUserId } from './patient_seeds';
import type { SupportOrganisation } from './tables';

type Told = Pick<SupportOrganisation, 'helpTypes' | 'description' | 'address' | 'zoneCode'> &
  Partial<SupportOrganisation>;

/** Who helps, and a patient who helps others herself. */
export function seedSupport({ tables, clock }: World): void {
  const organisation = (name: string, told: Told, memberIds: string[]) => {
    const { id: organisationId } = tables.supportOrganisations.insert({
      id: seedId(`support ${name}`),
      status: 'VERIFIED',
      name,
      phone: null,
      email: null,
      website: null,
      takesRequests: true,
      ...told,
    });
    for (const userId of memberIds) {
      tables.supportMembers.insert({
        id: seedId(`support ${name} ${userId}`),
        organisationId,
        userId,
      });
    }
    return organisationId;
  };
  const group = organisation(
    'Basi Elongo',
    {
      helpTypes: ['PEER_SUPPORT', 'PSYCHOLOGICAL', 'TRANSPORT'],
      description: 'Des femmes qui ont eu un cancer écoutent et accompagnent aux soins.',
      address: 'Avenue Lemba, 4',
      zoneCode: 'CD-KN-MAS',
      phone: '+243820000061',
      email: 'bonjour@basi-elongo.test',
    },
    [oncologyPatientUserId],
  );
  const relief = organisation(
    'Lisungi Cancer',
    {
      helpTypes: ['FINANCIAL', 'SOCIAL', 'NUTRITION', 'HOME_CARE'],
      description: 'Aide à payer les examens, et repas pendant le traitement.',
      address: 'Avenue du Marché, 15',
      zoneCode: 'CD-KN-GOM',
      phone: '+243820000062',
      website: 'https://lisungi-cancer.test',
    },
    [seedUserId('NURSE')],
  );
  organisation(
    'Aide juridique Bosembo',
    {
      helpTypes: ['LEGAL'],
      description: 'Vos droits au travail pendant la maladie.',
      address: 'Avenue de la Justice, 30',
      zoneCode: 'CD-KN-GOM',
      phone: '+243820000063',
      takesRequests: false,
    },
    [],
  );
  organisation(
    'Maison Pole Pole',
    {
      status: 'IN_REVIEW',
      helpTypes: ['PALLIATIVE'],
      description: 'Soins de confort à la maison.',
      address: 'Quartier Himbi',
      zoneCode: 'CD-NK-GOM',
    },
    [],
  );

  const request = (
    organisationId: string,
    patientId: string,
    daysAgo: number,
    asked: { helpType: string; phone: string; message: string | null },
    responseNote: string | null = null,
  ) =>
    tables.supportRequests.insert({
      id: seedId(`support request ${organisationId} ${patientId}`),
      organisationId,
      patientId,
      ...asked,
      status: responseNote ? 'ACCEPTED' : 'SUBMITTED',
      responseNote,
      createdAt: clock.now({ days: -daysAgo }),
    });
  request(group, seedId('patient PARAMEDIC'), 1, {
    helpType: 'PSYCHOLOGICAL',
    phone: '+243810000004',
    message: 'Je cherche quelqu’un à qui parler le soir.',
  });
  request(
    relief,
    oncologyPatientId,
    12,
    { helpType: 'NUTRITION', phone: '+243820000053', message: null },
    'Passez mardi à 10 h, demandez Béatrice.',
  );
}
