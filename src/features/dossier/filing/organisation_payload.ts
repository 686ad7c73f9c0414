import type { ContactParams, OrganisationApplicationParams } from '../../../../contract/dossier/organisation';
import type { JsonMap } from '../../../core/backend/json_map';
import { mapAt } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { answersUnder, normaliseInternationalPhone, trimmedOrNull } from './sent_values';

const detailNames = [
  'trade_name',
  'acronym',
  'category',
  'facility_type',
  'facility_type_other',
  'ownership',
  'legal_status',
  'authorization_number',
  'authorization_authority',
  'operating_entity',
  'responsible_pharmacist',
  'responsible_pharmacist_number',
  'lab_type',
  'responsible_biologist',
  'accreditation',
  'supervisory_authority',
  'gps',
  'email',
  'website',
  'beds',
  'on_call',
  'on_duty',
  'delivery',
  'analyses',
  'turnaround',
  'dispatch_phone',
  'vehicles',
  'service_area',
  'capabilities',
  'claims_contact',
  'products',
  'claims_procedure',
  'network',
  'opening_hours',
  'opening_days',
  'payment_methods',
  'quartier',
  'services',
];

const manager = 'Gérant';

/** A telephone number as far as it is one. */
const phoneOf = (value: unknown): string | null => normaliseInternationalPhone(textOf(value));

/** An organisation's answers as the backend takes them. */
export const organisationPayload = (form: JsonMap): Omit<OrganisationApplicationParams, 'p_org'> => ({
  p_type: textOf(form.org_type),
  p_legal_name: textOf(form.legal_name).trim(),
  p_zone_code: trimmedOrNull(form.zone_code),
  p_address: trimmedOrNull(form.address),
  p_phone: phoneOf(form.phone) ?? trimmedOrNull(form.phone),
  p_registration_number: trimmedOrNull(form.registration_number),
  p_details: answersUnder(detailNames, form),
});

const people: [name: string, role: string, usualTitle: string | null][] = [
  ['manager', 'MANAGER', manager],
  ['medical_director', 'MEDICAL_DIRECTOR', null],
  ['contact1', 'CONTACT', null],
  ['contact2', 'CONTACT', null],
  ['contact3', 'CONTACT', null],
];

/** Everybody whose last and first name are known. */
export const organisationContactsList = (form: JsonMap): ContactParams[] =>
  people.flatMap(([name, role, usualTitle]) => {
    const person = mapAt(form, [name]);
    const [lastName, firstName] = [trimmedOrNull(person.last_name), trimmedOrNull(person.first_name)];
    if (!lastName || !firstName) return [];
    return {
      role,
      last_name: lastName,
      middle_name: trimmedOrNull(person.middle_name),
      first_name: firstName,
      function_title: trimmedOrNull(person.function_title) ?? usualTitle,
      phone: phoneOf(person.phone),
      email: trimmedOrNull(person.email),
    };
  });

const asked = ['last_name', 'middle_name', 'first_name', 'function_title', 'phone', 'email'] as const;

/** Those who are known already: as their questions hold them, and the others, whom no question is about. */
export function knownPeople(contacts: readonly ContactParams[]): { form: JsonMap; others: ContactParams[] } {
  const others = [...contacts];
  const form: JsonMap = {};
  for (const [name, role] of people) {
    const index = others.findIndex((contact) => contact.role === role);
    const [found] = index < 0 ? [] : others.splice(index, 1);
    if (found) form[name] = Object.fromEntries(asked.map((answer) => [answer, found[answer]]));
  }
  return { form, others };
}

/** The manager's signature under the application. */
export const signaturePayload = (form: JsonMap) => ({
  p_signatory_name: textOf(form.signatory_name).trim(),
  p_function: trimmedOrNull(form.signatory_function) ?? manager,
});
