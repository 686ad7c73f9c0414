/** As it is sent: without spaces, and without the 0 that people at home put before a number. */
export const contactPhone = (typed: string): string =>
  typed.replaceAll(' ', '').replace(/^(\+243)0(?=\d)/, '$1');

/** Whether an organisation could call it, also in another country. */
export const isValidContactPhone = (typed: string): boolean =>
  /^\+[1-9][0-9]{6,14}$/.test(contactPhone(typed));
