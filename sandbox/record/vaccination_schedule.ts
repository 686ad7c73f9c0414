export interface Vaccine {
  code: string;
  fr: string;
  en: string;
  /** The age in days at which each dose is planned. */
  ages: number[];
  /** The age in days after which nobody begins or goes on with it. */
  latest?: number;
  labels?: string[];
}

const week = 7;
const month = 30;
const year = 365;

export const schedule = { name: 'Programme élargi de vaccination', version: '2026', source: 'PEV RDC' };

/** What every child of the country is offered. */
export const vaccines: Vaccine[] = [
  { code: 'BCG', fr: 'BCG (tuberculose)', en: 'BCG (tuberculosis)', ages: [0], latest: year },
  {
    code: 'OPV',
    fr: 'Polio oral (VPO)',
    en: 'Oral polio (OPV)',
    ages: [0, 6 * week, 10 * week, 14 * week],
    labels: ['dose 0', 'dose 1', 'dose 2', 'dose 3'],
    latest: 5 * year,
  },
  {
    code: 'PENTA',
    fr: 'Pentavalent (DTC-HepB-Hib)',
    en: 'Pentavalent (DTP-HepB-Hib)',
    ages: [6 * week, 10 * week, 14 * week],
    latest: 5 * year,
  },
  {
    code: 'PCV13',
    fr: 'Pneumocoque (PCV-13)',
    en: 'Pneumococcal (PCV-13)',
    ages: [6 * week, 10 * week, 14 * week],
    latest: 2 * year,
  },
  { code: 'ROTA', fr: 'Rotavirus', en: 'Rotavirus', ages: [6 * week, 10 * week], latest: 32 * week },
  {
    code: 'IPV',
    fr: 'Polio injectable (VPI)',
    en: 'Injectable polio (IPV)',
    ages: [14 * week],
    latest: 5 * year,
  },
  { code: 'MR', fr: 'Rougeole-Rubéole (RR)', en: 'Measles-Rubella (MR)', ages: [9 * month, 15 * month] },
  {
    code: 'MALARIA',
    fr: 'Paludisme (R21)',
    en: 'Malaria (R21)',
    ages: [6 * month, 7 * month, 8 * month, 18 * month],
    latest: 3 * year,
  },
  { code: 'YF', fr: 'Fièvre jaune (VAA)', en: 'Yellow fever', ages: [9 * month] },
];

const find = (code: string | null) => vaccines.find((vaccine) => vaccine.code === code);

export const vaccineName = (code: string | null, language: 'fr' | 'en'): string =>
  find(code)?.[language] ?? '';

/** What a dose is called when it isn't simply counted. */
export const doseLabel = (code: string | null, doseNumber: number | null): string | null =>
  find(code)?.labels?.[(doseNumber ?? 1) - 1] ?? null;
