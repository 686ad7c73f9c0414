import type { Organisation } from '../../account/provider_tables';
import { seedId } from '../../engine/seed_id';
import type { World } from '../../engine/world';

type Facility = [type: Organisation['type'], legalName: string, zoneCode: string, address: string];

const facilities: Facility[] = [
  ['HOSPITAL', 'Hôpital général Mwinda', 'CD-KN-LIM', '16e rue, quartier industriel'],
  ['CLINIC', 'Clinique Boboto', 'CD-KN-NGA', 'Avenue de la Paix, 41'],
  ['HEALTH_CENTER', 'Centre de santé Bolingo', 'CD-KN-MAS', 'Quartier 3, avenue Lemba'],
  ['CLINIC', 'Maternité Bana ya Sika', 'CD-KN-KIN', 'Avenue Kalembelembe, 8'],
  ['HOSPITAL', 'Hôpital provincial Nzadi', 'CD-BC-MAT', 'Avenue du Port'],
  ['PHARMACY', 'Pharmacie Kilemfu', 'CD-BC-MAT', 'Place Damar'],
  ['HOSPITAL', 'Hôpital de référence Luvemba', 'CD-BC-BOM', 'Avenue Makhuku'],
  ['HOSPITAL', 'Hôpital général Kwilu Mpa', 'CD-KL-KIK', 'Plateau, avenue de la Mission'],
  ['HOSPITAL', 'Hôpital Mayi ma Ebale', 'CD-EQ-MBA', 'Avenue du Fleuve'],
  ['HOSPITAL', 'Hôpital général Boyoma', 'CD-TO-KIS', 'Commune de Makiso, boulevard Mobutu'],
  ['HEALTH_CENTER', 'Centre de santé Tshopo Moja', 'CD-TO-KIS', 'Commune de Tshopo'],
  ['HOSPITAL', 'Hôpital Ituri Amani', 'CD-IT-BUN', 'Quartier Lumumba'],
  ['HOSPITAL', 'Hôpital provincial Virunga Afya', 'CD-NK-GOM', 'Quartier Himbi'],
  ['CLINIC', 'Polyclinique Maziwa', 'CD-NK-GOM', 'Avenue du Lac, 22'],
  ['HOSPITAL', 'Hôpital Matumaini', 'CD-NK-BUT', 'Rue du Marché central'],
  ['HOSPITAL', 'Hôpital général Ruzizi', 'CD-SK-BUK', 'Commune d’Ibanda, avenue de la Plaine'],
  ['HEALTH_CENTER', 'Centre de santé Kivu Yetu', 'CD-SK-BUK', 'Commune de Kadutu'],
  ['LABORATORY', 'Laboratoire Darubini', 'CD-SK-BUK', 'Avenue Patrice-Lumumba, 60'],
  ['HOSPITAL', 'Hôpital Tumaini la Kusini', 'CD-HK-LUB', 'Commune de Kenya'],
  ['IMAGING_CENTER', 'Centre d’imagerie Nuru', 'CD-HK-LUB', 'Avenue Sendwe, 12'],
  ['CLINIC', 'Clinique Lualaba Salama', 'CD-LU-KOL', 'Quartier Biashara'],
  ['HOSPITAL', 'Hôpital général Luse', 'CD-KC-KAN', 'Commune de Katoka'],
  ['HOSPITAL', 'Hôpital Moyo Mulenga', 'CD-KE-MBU', 'Commune de Dibindi'],
  ['HEALTH_CENTER', 'Centre de santé Disanka', 'CD-KE-MBU', 'Commune de Bipemba'],
  ['HOSPITAL', 'Hôpital Kasaï Lelu', 'CD-KS-TSH', 'Commune de Kanzala'],
];

/** Still being checked by the operator's team. */
const waiting = ['Clinique Boboto', 'Centre de santé Kivu Yetu'];

/** Where else in the country people work. */
export function seedFacilities({ tables, clock }: World): void {
  const createdAt = clock.now({ days: -150 });
  for (const [type, legalName, zoneCode, address] of facilities) {
    tables.organisations.insert({
      id: seedId(`organisation ${legalName}`),
      ownerUserId: null,
      type,
      status: waiting.includes(legalName) ? 'UNDER_REVIEW' : 'VERIFIED',
      rejectionReason: null,
      legalName,
      registrationNumber: null,
      zoneCode,
      address,
      phone: null,
      details: {},
      createdAt,
    });
  }
}
