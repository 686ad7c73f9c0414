import type { Position } from './location';

/** Opens the phone's own maps, which may work without a network; elsewhere a page. */
export function mapLink({ latitude, longitude }: Position): string {
  const place = `${latitude},${longitude}`;
  return /Android/.test(navigator.userAgent)
    ? `geo:${place}?q=${place}`
    : `https://www.openstreetmap.org/?mlat=${latitude}&mlon=${longitude}#map=17/${latitude}/${longitude}`;
}
