const professions = ['DOCTOR', 'NURSE', 'MIDWIFE', 'PARAMEDIC'] as const;

export type ApplicationProfession = (typeof professions)[number] | 'OTHER';

/** The profession under which the account of a person applies. */
export const applicationProfession = (accountKind: unknown): ApplicationProfession =>
  professions.find((profession) => profession === accountKind) ?? 'OTHER';
