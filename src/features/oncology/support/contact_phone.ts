/** As it is sent: without spaces. */
export const contactPhone = (typed: string): string => typed.replaceAll(' ', '');

/** Whether an organisation could call it, also in another country. */
export const isValidContactPhone = (typed: string): boolean =>
  /^\+[1-9][0-9]{6,14}$/.test(contactPhone(typed));
