import IcOutlineBusiness from '~icons/ic/outline-business';
import IcOutlineGavel from '~icons/ic/outline-gavel';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcOutlinePlace from '~icons/ic/outline-place';
import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import { checkedAnswer, lockQuestions, questionsIn } from '../frame/dossier_questions';
import { facilityTypeQuestion } from '../wizards/facility_type_picker';
import { addressItems, authorisationItems, identityItems } from '../wizards/organisation_identity';
import { serviceItems } from '../wizards/organisation_services';
import { isCareFacility, isLaboratory, isOfType } from '../wizards/type_conditions';

/** What the team checks: it stays as it is, while it is checked and once it has been approved. */
export const checkedOfOrganisation = [
  'org_type',
  'facility_type',
  'facility_type_other',
  'legal_name',
  'trade_name',
  'acronym',
  'ownership',
  'legal_status',
  'authorization_number',
  'authorization_authority',
  'registration_number',
  'operating_entity',
  'responsible_pharmacist',
  'responsible_pharmacist_number',
  'lab_type',
  'responsible_biologist',
];

const medicalDirector: FormItem = {
  when: isCareFacility,
  kind: 'text',
  name: 'medical_director',
  label: ['Directeur médical', 'Medical director'],
  required: true,
};
const administrativeManager: FormItem = {
  when: isCareFacility,
  kind: 'text',
  name: 'admin_manager',
  label: ['Responsable administratif', 'Administrative manager'],
};

interface DossierState {
  isLocked: boolean;
  /** The medical director stands among the managers. */
  hasDirector: boolean;
}

/** How one reaches those who send ambulances, or who pay for care. */
const contactsOfService = [
  'dispatch_phone',
  'vehicles',
  'service_area',
  'claims_contact',
  'products',
  'claims_procedure',
];
const isContact = (item: FormItem) => 'name' in item && contactsOfService.includes(item.name ?? '');

const offersCare = (values: JsonMap) =>
  isCareFacility(values) || isLaboratory(values) || isOfType('PHARMACY')(values);

/** Its days stand above its hours. */
const openingTimes = (item: FormItem): FormItem =>
  item.kind === 'multiChoice' && item.name === 'opening_days'
    ? { ...item, label: ["Horaires d'ouverture", 'Opening hours'] }
    : item;

/** The dossier of an organisation, in the words of the wizard in which it applied. */
export function organisationDossierItems(
  accountKind: string,
  { isLocked, hasDirector }: DossierState,
): FormItem[] {
  const items: FormItem[] = [
    {
      kind: 'section',
      icon: <IcOutlineBusiness />,
      title: ['Structure', 'Organisation'],
      items: questionsIn(identityItems(accountKind)).map((item) => {
        if (item.kind === 'own') return facilityTypeQuestion(false, isLocked ? checkedAnswer : undefined);
        return item.kind === 'select' && item.name === 'org_type' ? { ...item, look: 'segments' } : item;
      }),
    },
    {
      kind: 'section',
      icon: <IcOutlineGavel />,
      title: ['Inscription et autorisation', 'Registration and authorisation'],
      items: questionsIn(authorisationItems),
    },
    {
      kind: 'section',
      icon: <IcOutlinePlace />,
      title: ['Adresse et contacts', 'Address and contacts'],
      items: [
        ...questionsIn(addressItems),
        ...(hasDirector ? [] : [medicalDirector]),
        administrativeManager,
        ...questionsIn(serviceItems).filter(isContact),
      ],
    },
    {
      when: offersCare,
      kind: 'section',
      icon: <IcOutlineMedicalServices />,
      title: ['Services et capacités', 'Services and capacity'],
      items: questionsIn(serviceItems)
        .filter((item) => !isContact(item))
        .map(openingTimes),
    },
  ];
  return isLocked ? lockQuestions(items, checkedOfOrganisation) : items;
}
