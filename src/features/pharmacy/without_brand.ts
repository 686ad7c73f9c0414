/** "Paracétamol (Dolokin)" is "Paracétamol" of one maker. */
export const withoutBrand = (medicineName: string): string =>
  medicineName.replace(/\s*\([^()]*\)\s*$/, '').trim();
