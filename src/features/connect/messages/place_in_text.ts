import type { Position } from '../../../core/platform/location';
import type { PickLocalized } from '../../../core/text/language';

/** Some ten metres: whoever comes finds the house. */
const decimals = 4;

export const placeText = (pickLocalized: PickLocalized, { latitude, longitude }: Position): string =>
  pickLocalized('Je suis ici : ', 'I am here: ') +
  [latitude, longitude].map((one) => one.toFixed(decimals)).join(', ');

/** The position that somebody has written; null for a text without one. */
export function placeIn(text: string): Position | null {
  const [, latitude, longitude] = /(-?\d{1,2}\.\d{4,}), ?(-?\d{1,3}\.\d{4,})/.exec(text) ?? [];
  const place = { latitude: Number(latitude), longitude: Number(longitude) };
  return Math.abs(place.latitude) <= 90 && Math.abs(place.longitude) <= 180 ? place : null;
}
