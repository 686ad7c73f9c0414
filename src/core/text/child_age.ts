import type { PickLocalized } from './language';

const daysPerMonth = 30.4375;

/** An age in days as parents and nurses say it: "45 j", "9 mois", "2 a 2 m". */
export function formatChildAge(pickLocalized: PickLocalized, ageInDays: number | null): string {
  if (ageInDays == null) return '—';
  const days = Math.trunc(ageInDays);
  if (days < 60) return `${days} ${pickLocalized('j', 'd')}`;
  const months = Math.floor(days / daysPerMonth);
  if (months < 24) return `${months} ${pickLocalized('mois', 'mo')}`;
  const years = `${Math.floor(months / 12)} ${pickLocalized('a', 'y')}`;
  const rest = months % 12;
  return rest === 0 ? years : `${years} ${rest} m`;
}
