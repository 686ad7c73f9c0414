import type { Language } from '../text/language';
import type { Wording } from '../text/wording';

const nationalities = new Map<string, Record<Language, string>>(
  Object.entries({
    CD: { fr: 'Congolaise (RDC)', en: 'Congolese (DRC)' },
    CG: { fr: 'Congolaise (Congo-Brazzaville)', en: 'Congolese (Republic of the Congo)' },
    AO: { fr: 'Angolaise', en: 'Angolan' },
    ZM: { fr: 'Zambienne', en: 'Zambian' },
    TZ: { fr: 'Tanzanienne', en: 'Tanzanian' },
    BI: { fr: 'Burundaise', en: 'Burundian' },
    RW: { fr: 'Rwandaise', en: 'Rwandan' },
    UG: { fr: 'Ougandaise', en: 'Ugandan' },
    SS: { fr: 'Sud-Soudanaise', en: 'South Sudanese' },
    CF: { fr: 'Centrafricaine', en: 'Central African' },
    CM: { fr: 'Camerounaise', en: 'Cameroonian' },
    GA: { fr: 'Gabonaise', en: 'Gabonese' },
    BE: { fr: 'Belge', en: 'Belgian' },
    FR: { fr: 'Française', en: 'French' },
    US: { fr: 'Américaine', en: 'American' },
    CN: { fr: 'Chinoise', en: 'Chinese' },
    IN: { fr: 'Indienne', en: 'Indian' },
    LB: { fr: 'Libanaise', en: 'Lebanese' },
    ZA: { fr: 'Sud-Africaine', en: 'South African' },
  }),
);

/** Every nationality in both languages. */
export const nationalityOptions: Readonly<Record<string, Wording>> = Object.fromEntries(
  [...nationalities].map(([code, { fr, en }]) => [code, [fr, en]]),
);

/** Stands in a list for every nationality that isn't offered; it has no code. */
export const otherNationality = 'OTHER';

export const nationalityChoices: Readonly<Record<string, Wording>> = {
  ...nationalityOptions,
  [otherNationality]: ['Autre nationalité', 'Other nationality'],
};
