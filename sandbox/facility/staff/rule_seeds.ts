/*
 * Fills the table of document rules with those of the platform, which belong to no organisation,
 * and two that one facility adds for itself. Each rule states only what differs from the defaults
 * in add. Ids are derived from the code, which lets the staff seeds find a rule again by its code.
 */
import { learningRelations, type StaffCategory } from '../../../contract/facility/staff';
import { seedId } from '../../engine/seed_id';
import type { Tables } from '../../tables';
import type { StaffDocumentRule } from './tables';

/**
 * The organisation is not part of the id, so a code may be used only once among all seeded rules.
 */
export const seedRuleId = (code: string): string => seedId(`staff document rule ${code}`);

const qualified: StaffCategory[] = [
  'GENERAL_PRACTITIONER',
  'SPECIALIST',
  'NURSE',
  'MIDWIFE',
  'LAB',
  'PHARMACIST',
  'TECHNICIAN',
];

type Rule = Pick<StaffDocumentRule, 'labelFr' | 'labelEn'> & Partial<StaffDocumentRule>;

const platformRules: Record<string, Rule> = {
  IDENTITY: {
    labelFr: "Pièce d'identité",
    labelEn: 'Identity document',
    legalStatus: 'CONFIRMED',
    hasExpiry: true,
  },
  DIPLOMA: { labelFr: 'Diplôme', labelEn: 'Diploma', legalStatus: 'CONFIRMED', categories: qualified },
  LICENCE: {
    labelFr: "Inscription à l'ordre professionnel",
    labelEn: 'Professional registration',
    categories: qualified,
    hasExpiry: true,
  },
  TRAINING_AGREEMENT: {
    labelFr: 'Convention de stage',
    labelEn: 'Training agreement',
    relations: learningRelations,
    hasExpiry: true,
  },
  CONTRACT: {
    labelFr: 'Contrat de travail',
    labelEn: 'Employment contract',
    mandatory: false,
    relations: ['EMPLOYEE', 'CONTRACTOR'],
  },
  FITNESS: {
    labelFr: "Certificat d'aptitude physique",
    labelEn: 'Certificate of fitness',
    mandatory: false,
    hasExpiry: true,
  },
};

/** What the platform asks of every facility, and what one asks by itself. */
export function seedDocumentRules({ staffDocumentRules }: Tables, organisationId: string): void {
  // The rule is spread over the defaults, so CONTRACT turns mandatory off while DIPLOMA keeps it
  // on. Empty categories or relations mean that the rule applies to all of them. Id and code come
  // last and can't be overridden.
  const add = (code: string, rule: Rule) =>
    staffDocumentRules.insert({
      organisationId: null,
      mandatory: true,
      active: true,
      legalStatus: 'TO_CONFIRM',
      categories: [],
      relations: [],
      hasExpiry: false,
      sourceNote: '',
      ...rule,
      id: seedRuleId(code),
      code,
    });
  for (const [code, rule] of Object.entries(platformRules)) add(code, rule);
  // The null replaces the default TO_CONFIRM: a facility's own rule carries no legal status.
  const own = { organisationId, legalStatus: null, mandatory: false };
  add('HEPATITIS_B', {
    ...own,
    labelFr: "Vaccination contre l'hépatite B",
    labelEn: "Vaccination contre l'hépatite B",
    categories: ['NURSE', 'MIDWIFE', 'LAB'],
    sourceNote: "Comité d'hygiène de l'hôpital",
  });
  // Being inactive, it is asked of nobody, yet the facility still finds it in its list of rules.
  add('PHOTO', { ...own, labelFr: "Photo d'identité", labelEn: "Photo d'identité", active: false });
}
