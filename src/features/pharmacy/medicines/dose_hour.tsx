import type { ComponentType, SVGProps } from 'react';
import IcRoundBedtime from '~icons/ic/round-bedtime';
import IcRoundHotel from '~icons/ic/round-hotel';
import IcRoundWbSunny from '~icons/ic/round-wb-sunny';
import IcRoundWbTwilight from '~icons/ic/round-wb-twilight';
import styles from './dose_hour.module.css';

/** The rising sun, the sun, the moon and a bed, each from its hour on. */
const pictures: [from: number, picture: ComponentType<SVGProps<SVGSVGElement>>][] = [
  [4, IcRoundWbTwilight],
  [11, IcRoundWbSunny],
  [17, IcRoundBedtime],
  [21, IcRoundHotel],
];

/** "08:00" with a picture, for whoever goes by the sun and not by a clock. */
export function DoseHour({ time }: { time: string }) {
  const hour = Number.parseInt(time, 10);
  const [, Picture = IcRoundHotel] = pictures.findLast(([from]) => hour >= from) ?? [];
  return (
    <span className={styles.hour}>
      <Picture aria-hidden="true" />
      {time}
    </span>
  );
}
