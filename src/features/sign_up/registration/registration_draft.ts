import { fieldsOf, type JsonMap, toJsonMapOrNull } from '../../../core/backend/json_map';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import { normaliseFamilyName, normaliseGivenNames } from '../../../core/text/names';
import { toDrcInternationalPhone } from '../../../core/text/phone_number';
import type { RegistrationPhotos } from '../../access/identity/unsent_photos';

/** What a patient tells before she has a record. A text that she hasn't filled in is empty. */
export interface RegistrationDraft extends RegistrationPhotos {
  lastName: string;
  middleName: string;
  firstName: string;
  /** A calendar day ("1987-03-05"). */
  dateOfBirth: string | null;
  sex: string | null;
  /** Null for a nationality that isn't offered. */
  nationalityCode: string | null;
  phone: string;
  email: string;
  provinceCode: string | null;
  cityCode: string | null;
  communeCode: string | null;
  /** The neighbourhood or the avenue. */
  addressDetail: string;
  addressLine: string;
  contactName: string;
  contactRelation: string | null;
  contactPhone: string;
  contactAddress: string;
  accountKind: string;
  termsAccepted: boolean;
}

export const newRegistrationDraft = (known: Partial<RegistrationDraft> = {}): RegistrationDraft => ({
  lastName: '',
  middleName: '',
  firstName: '',
  dateOfBirth: null,
  sex: null,
  nationalityCode: 'CD',
  phone: '',
  email: '',
  provinceCode: null,
  cityCode: null,
  communeCode: null,
  addressDetail: '',
  addressLine: '',
  contactName: '',
  contactRelation: null,
  contactPhone: '',
  contactAddress: '',
  accountKind: 'PATIENT',
  photoLocalPath: null,
  termsAccepted: false,
  idType: 'NATIONAL_ID_CARD',
  idNumber: '',
  idOtherLabel: '',
  idExpires: null,
  idFrontPath: null,
  idBackPath: null,
  ...known,
});

const phoneOrText = (typed: string): string => toDrcInternationalPhone(typed) ?? typed.trim();

/** The draft in the form in which it is kept and sent; while it is typed it stays as it was typed. */
export const tidyDraft = (draft: RegistrationDraft): RegistrationDraft => ({
  ...draft,
  lastName: normaliseFamilyName(draft.lastName),
  middleName: normaliseFamilyName(draft.middleName),
  firstName: normaliseGivenNames(draft.firstName),
  phone: phoneOrText(draft.phone),
  email: draft.email.trim(),
  addressDetail: draft.addressDetail.trim(),
  addressLine: draft.addressLine.trim(),
  contactName: draft.contactName.trim(),
  contactPhone: phoneOrText(draft.contactPhone),
  contactAddress: draft.contactAddress.trim(),
  idNumber: draft.idNumber.trim(),
  idOtherLabel: draft.idOtherLabel.trim(),
});

const midnight = (day: string | null): string | null => day && `${day}T00:00:00.000`;

export const draftToJson = (draft: RegistrationDraft): object => ({
  ...draft,
  dateOfBirth: midnight(draft.dateOfBirth),
  idExpires: midnight(draft.idExpires),
});

/** Null when the value isn't a draft. */
export function draftFromJson(value: unknown): RegistrationDraft | null {
  try {
    const map = toJsonMapOrNull(value);
    return map && readDraft(map);
  } catch {
    return null;
  }
}

function readDraft(map: JsonMap): RegistrationDraft {
  const { text, flag } = fieldsOf<RegistrationDraft>(map);
  const written = (key: keyof RegistrationDraft) => text(key) ?? '';
  const day = (key: keyof RegistrationDraft) => {
    const date = parseDateText(text(key));
    return date && formatIsoDate(date);
  };
  return {
    lastName: written('lastName'),
    middleName: written('middleName'),
    firstName: written('firstName'),
    dateOfBirth: day('dateOfBirth'),
    sex: text('sex'),
    nationalityCode: text('nationalityCode'),
    phone: written('phone'),
    email: written('email'),
    provinceCode: text('provinceCode'),
    cityCode: text('cityCode'),
    communeCode: text('communeCode'),
    addressDetail: written('addressDetail'),
    addressLine: written('addressLine'),
    contactName: written('contactName'),
    contactRelation: text('contactRelation'),
    contactPhone: written('contactPhone'),
    contactAddress: written('contactAddress'),
    accountKind: text('accountKind') ?? 'PATIENT',
    photoLocalPath: text('photoLocalPath'),
    termsAccepted: flag('termsAccepted'),
    idType: text('idType') ?? 'NATIONAL_ID_CARD',
    idNumber: written('idNumber'),
    idOtherLabel: written('idOtherLabel'),
    idExpires: day('idExpires'),
    idFrontPath: text('idFrontPath'),
    idBackPath: text('idBackPath'),
  };
}
