/** "+243812345678": the form in which the country's numbers are stored and sent. */
export const isCongolesePhone = (phone: string): boolean => /^\+243[1-9]\d{8}$/.test(phone);
