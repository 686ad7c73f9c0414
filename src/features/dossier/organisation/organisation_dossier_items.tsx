import IcOutlineBusiness from '~icons/ic/outline-business';
import IcOutlineGavel from '~icons/ic/outline-gavel';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcOutlinePlace from '~icons/ic/outline-place';
import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem, TextQuestion } from '../../../core/form/form_item';
import { checkedAnswer, lockQuestions, questionsIn } from '../frame/dossier_questions';
import { facilityTypeQuestion } from '../wizards/facility_type_picker';
import { availableServicesNote, searchedPlaceNote } from '../wizards/notes';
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
  'authorization_number',
  'authorization_authority',
  'registration_number',
  'responsible_pharmacist',
  'responsible_pharmacist_number',
  'lab_type',
  'responsible_biologist',
];

/** Who is named among the managers shows in the empty field. */
const medicalDirector = (named: string | undefined): FormItem => ({
  when: isCareFacility,
  kind: 'text',
  name: 'medical_director',
  label: ['Directeur médical', 'Medical director'],
  hint: named,
  required: true,
});
const administrativeManager: FormItem = {
  when: isCareFacility,
  kind: 'text',
  name: 'admin_manager',
  label: ['Responsable administratif', 'Administrative manager'],
};

interface DossierState {
  isLocked: boolean;
  /** The medical director among the managers. */
  director: string | undefined;
}

const offersCare = (values: JsonMap) =>
  isCareFacility(values) || isLaboratory(values) || isOfType('PHARMACY')(values);

/** Where the wizard offers a choice, the dossier takes any words. */
function inWords(item: FormItem, changes: Partial<TextQuestion> = {}): FormItem {
  if (item.kind !== 'choice' && item.kind !== 'multiChoice' && item.kind !== 'text') return item;
  const { name, label, when } = item;
  const required = item.kind !== 'multiChoice' && item.required;
  return { kind: 'text', name, label, when, required, ...changes };
}

/** The dossier of an organisation, in the words of the wizard in which it applied. */
export function organisationDossierItems(
  accountKind: string,
  { isLocked, director }: DossierState,
): FormItem[] {
  const asked = questionsIn([
    ...identityItems(accountKind),
    ...authorisationItems,
    ...addressItems,
    ...serviceItems,
  ]);
  const known = (...names: string[]): FormItem[] =>
    names.flatMap((wanted) => asked.filter((item) => 'name' in item && item.name === wanted));
  const written = (name: string, changes?: Partial<TextQuestion>): FormItem[] =>
    known(name).map((item) => inWords(item, changes));

  const items: FormItem[] = [
    {
      kind: 'section',
      icon: <IcOutlineBusiness />,
      title: ['Structure', 'Organisation'],
      items: [
        ...known('org_type').map(
          (item): FormItem => (item.kind === 'select' ? { ...item, look: 'segments' } : item),
        ),
        ...known('legal_name', 'trade_name', 'acronym'),
        ...(accountKind === 'HOSPITAL'
          ? [facilityTypeQuestion(false, isLocked ? checkedAnswer : undefined)]
          : []),
        ...known('ownership'),
      ],
    },
    {
      kind: 'section',
      icon: <IcOutlineGavel />,
      title: ['Inscription et autorisation', 'Registration and authorisation'],
      items: [
        ...known('authorization_number'),
        ...written('authorization_authority'),
        ...known('registration_number', 'responsible_pharmacist', 'responsible_pharmacist_number'),
        ...written('lab_type'),
        ...known('responsible_biologist', 'accreditation'),
        ...written('supervisory_authority'),
      ],
    },
    {
      kind: 'section',
      icon: <IcOutlinePlace />,
      title: ['Adresse et contacts', 'Address and contacts'],
      items: [
        { kind: 'zone', name: 'zone_code', neighbourhood: 'quartier' },
        searchedPlaceNote,
        ...written('address', { lines: 4, required: false }),
        ...known('gps'),
        { kind: 'phone', name: 'phone', label: ['Numéro de téléphone', 'Phone number'] },
        ...known('email', 'website'),
        medicalDirector(director),
        administrativeManager,
        ...known('dispatch_phone'),
        ...written('vehicles', { lines: 4 }),
        ...known('service_area', 'claims_contact'),
        ...written('products', { lines: 4 }),
        ...written('claims_procedure', { lines: 4 }),
      ],
    },
    {
      when: offersCare,
      kind: 'section',
      icon: <IcOutlineMedicalServices />,
      title: ['Services et capacités', 'Services and capacity'],
      items: [
        ...known('services', 'beds'),
        ...written('on_call'),
        ...written('on_duty'),
        ...written('delivery'),
        ...written('turnaround'),
        ...written('opening_hours', { label: ["Horaires d'ouverture", 'Opening hours'], lines: 4 }),
        ...written('payment_methods'),
        availableServicesNote,
      ],
    },
  ];
  return isLocked ? lockQuestions(items, checkedOfOrganisation) : items;
}
