/*
 * Defines what an organisation is asked about its identity, its authorisation and its address. The
 * identity questions are built for each account kind, while the other two lists are constants
 * whose `when` conditions pick the questions that fit. Those conditions look at the organisation's
 * type, which `normaliseOrganisationForm` puts into the answers before the wizard starts. The type
 * is therefore known even when the account allows just one and nobody is asked for it.
 */
import IcOutlineBusiness from '~icons/ic/outline-business';
import IcOutlineGavel from '~icons/ic/outline-gavel';
import IcOutlinePlace from '~icons/ic/outline-place';
import { shortestText } from '../../../../contract/written_texts';
import type { FormItem, TextQuestion } from '../../../core/form/form_item';
import type { Wording } from '../../../core/text/wording';
import { FacilityOwnership, organisationTypes } from '../vocabulary/facility_vocabulary';
import { facilityTypeQuestion } from './facility_type_picker';
import { numberCheckedNote, searchedPlaceNote } from './notes';
import { organisationTypesForKind } from './organisation_types';
import { isInsurer, isLaboratory, isOfType } from './type_conditions';

/**
 * Shared by two questions, so that the authority reads the same in both: it closes the list of
 * those that issue an authorisation and opens the list of supervisory authorities for insurers.
 */
const arca: Wording = [
  'Autorité de régulation et de contrôle des assurances (ARCA)',
  'Insurance Regulatory and Control Authority (ARCA)',
];
/**
 * Shared in the same way, in the opposite order: first among the issuers, second for insurers.
 */
const ministry: Wording = ['Ministère de la Santé publique', 'Ministry of Public Health'];

/** An organisation without a name can't be saved. */
export const legalNameQuestion: TextQuestion = {
  kind: 'text',
  name: 'legal_name',
  label: ['Nom officiel', 'Official name'],
  required: true,
  // The comparison is strict, so a name of exactly the shortest length passes. If the limit were
  // 3, "AB" would be refused and "ABC" accepted. The limit comes from the contract; a copy of the
  // number here could drift away from it.
  check: (name) => (name.length < shortestText ? ['Nom trop court.', 'Name too short.'] : null),
};

/** What the organisation is. */
export function identityItems(accountKind: string): FormItem[] {
  // A LABORATORY account gets LABORATORY and IMAGING_CENTER, an INSURANCE account gets INSURANCE
  // and MUTUAL, and any other kind gets a list of one. The usual type stands first, and the
  // options below keep that order.
  const types = organisationTypesForKind(accountKind);
  // The options map each type to its wording. A change of type clears the answers that would no
  // longer fit: `lab_type` is asked of the type LABORATORY alone, and `analyses` is the name of
  // two questions with different options. Without this, "X-ray" ticked for an imaging centre would
  // stay among the answers of a medical laboratory. A new question that reuses a name across
  // types, or whose options depend on the type, belongs in this list too.
  const typeQuestion: FormItem = {
    kind: 'select',
    name: 'org_type',
    label: ['Type de structure', 'Type of organisation'],
    required: true,
    options: Object.fromEntries(types.map((type) => [type, organisationTypes[type]])),
    clears: ['lab_type', 'analyses'],
  };
  // Questions that don't apply are spread in as empty lists, so they leave no gap among the items.
  // An INSURANCE account has two possible types and is asked for one before the name. A HOSPITAL
  // account has a single entry, so it skips that question and gets the one on the facility type
  // after the acronym instead. Both tests look at the account kind, which is fixed when the steps
  // are built, and not at an answer that may change while the form is being filled in.
  return [
    {
      kind: 'section',
      icon: <IcOutlineBusiness />,
      title: ['Structure', 'Organisation'],
      items: [
        ...(types.length > 1 ? [typeQuestion] : []),
        legalNameQuestion,
        { kind: 'text', name: 'trade_name', label: ["Nom d'usage / commercial", 'Trade name'] },
        { kind: 'text', name: 'acronym', label: ['Sigle', 'Acronym'] },
        ...(accountKind === 'HOSPITAL' ? [facilityTypeQuestion()] : []),
        {
          kind: 'select',
          name: 'ownership',
          label: ['Statut', 'Ownership'],
          required: true,
          options: FacilityOwnership,
        },
        {
          kind: 'choice',
          name: 'legal_status',
          label: ['Statut juridique', 'Legal form'],
          options: [
            ['SARL', 'SARL (limited liability company)'],
            ['SARLU', 'SARLU (single-member LLC)'],
            ['SA', 'SA (public limited company)'],
            ['SAS', 'SAS (simplified joint-stock company)'],
            ['SASU', 'SASU (single-member SAS)'],
            ['Établissement (entreprise individuelle)', 'Sole proprietorship'],
            ['ASBL', 'ASBL (non-profit association)'],
            ['Établissement public', 'Public institution'],
            ['Société coopérative', 'Cooperative'],
            ['Mutuelle', 'Mutual society'],
          ],
          other: true,
        },
      ],
    },
  ];
}

/** By whom it may work. */
export const authorisationItems: FormItem[] = [
  {
    kind: 'section',
    icon: <IcOutlineGavel />,
    title: ['Autorisation', 'Authorisation'],
    items: [
      {
        kind: 'text',
        name: 'authorization_number',
        label: ["N° d'autorisation / agrément", 'Authorisation / accreditation no.'],
        required: true,
      },
      {
        kind: 'choice',
        name: 'authorization_authority',
        label: ["Autorité émettrice de l'autorisation", 'Authority that issued the authorisation'],
        required: true,
        options: [
          ministry,
          ['Division provinciale de la santé (DPS)', 'Provincial Health Division (DPS)'],
          ['Inspection provinciale de la santé', 'Provincial Health Inspectorate'],
          ['Bureau central de la zone de santé (BCZS)', 'Health zone central office (BCZS)'],
          [
            'Autorité congolaise de réglementation pharmaceutique (ACOREP)',
            'Congolese Pharmaceutical Regulatory Authority (ACOREP)',
          ],
          arca,
        ],
        other: true,
      },
      {
        kind: 'text',
        name: 'registration_number',
        label: ['Identifiants légaux', 'Legal identifiers'],
        hint: 'RCCM / NIF / ID Nat.',
      },
      {
        kind: 'text',
        name: 'operating_entity',
        label: ["Nom légal de l'entité exploitante", 'Legal name of the operating entity'],
      },
      {
        when: isOfType('PHARMACY'),
        kind: 'text',
        name: 'responsible_pharmacist',
        label: ['Pharmacien responsable', 'Responsible pharmacist'],
        required: true,
      },
      {
        when: isOfType('PHARMACY'),
        kind: 'text',
        name: 'responsible_pharmacist_number',
        label: ["N° d'inscription du pharmacien", 'Pharmacist registration no.'],
      },
      {
        when: isOfType('LABORATORY'),
        kind: 'choice',
        name: 'lab_type',
        label: ['Type de laboratoire', 'Laboratory type'],
        required: true,
        options: [
          ["Laboratoire d'analyses médicales", 'Medical analysis laboratory'],
          ['Laboratoire hospitalier', 'Hospital laboratory'],
          ['Laboratoire de référence', 'Reference laboratory'],
          ["Laboratoire d'anatomie pathologique", 'Pathology laboratory'],
        ],
        other: true,
      },
      {
        when: isLaboratory,
        kind: 'text',
        name: 'responsible_biologist',
        label: ['Biologiste / responsable technique', 'Biologist / technical lead'],
        required: true,
      },
      {
        when: isLaboratory,
        kind: 'text',
        name: 'accreditation',
        label: ['Accréditation / certification (si existante)', 'Accreditation / certification (if any)'],
      },
      {
        when: isInsurer,
        kind: 'choice',
        name: 'supervisory_authority',
        label: ["Autorité de tutelle / n° d'agrément", 'Supervisory authority / licence no.'],
        options: [arca, ministry],
        other: true,
      },
      numberCheckedNote,
    ],
  },
];

/** Where it is, and how it is reached. */
export const addressItems: FormItem[] = [
  {
    kind: 'section',
    icon: <IcOutlinePlace />,
    title: ['Adresse', 'Address'],
    items: [
      { kind: 'zone', name: 'zone_code', neighbourhood: 'quartier', required: true },
      searchedPlaceNote,
      {
        kind: 'text',
        name: 'address',
        label: ['Adresse (avenue, numéro, quartier)', 'Address (street, number, district)'],
        required: true,
        lines: 2,
      },
      {
        kind: 'text',
        name: 'gps',
        label: ['Coordonnées GPS (facultatif)', 'GPS coordinates (optional)'],
        hint: '-4.3250, 15.3222',
      },
      { kind: 'phone', name: 'phone', label: ['Numéro de téléphone', 'Phone number'], required: true },
      { kind: 'email', name: 'email', label: ['E-mail', 'Email'] },
      { kind: 'website', name: 'website', label: ['Site web', 'Website'] },
    ],
  },
];
