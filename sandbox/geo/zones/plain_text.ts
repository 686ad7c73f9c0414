/** A name as people type it in a hurry: "Mont-Ngafula" and "mont ngafula", "N’djili" and "ndjili" are the same. */
export const plainText = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f'’]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();
