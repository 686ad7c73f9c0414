/** How far from now; negative for the past. */
export interface Shift {
  years?: number;
  days?: number;
  hours?: number;
  minutes?: number;
  seconds?: number;
}

const kinshasaOffset = 3_600_000;

export class Clock {
  /** How far days and instants are ahead of the real time, in milliseconds. */
  ahead = 0;

  constructor(private readonly read: () => number = Date.now) {}

  /** The real time, for what phones reckon with as well, such as the end of a token. */
  milliseconds(): number {
    return this.read();
  }

  /** The instant, or one that far from it: `now({ days: -2 })`. */
  now(shift: Shift = {}): string {
    return this.shifted(shift).toISOString();
  }

  /** The calendar day in Kinshasa, or one that far from it. */
  today(shift: Shift = {}): string {
    return this.dayOf(this.now(shift));
  }

  /** The calendar day in Kinshasa on which an instant lies. */
  dayOf(instant: string): string {
    return new Date(Date.parse(instant) + kinshasaOffset).toISOString().slice(0, 10);
  }

  /** Whole years since a day. */
  ageOf(dateOfBirth: string): number {
    const today = this.today();
    const years = Number(today.slice(0, 4)) - Number(dateOfBirth.slice(0, 4));
    return today.slice(5) < dateOfBirth.slice(5) ? years - 1 : years;
  }

  private shifted({ years = 0, days = 0, hours = 0, minutes = 0, seconds = 0 }: Shift): Date {
    const moment = new Date(
      this.read() + this.ahead + (((days * 24 + hours) * 60 + minutes) * 60 + seconds) * 1000,
    );
    moment.setUTCFullYear(moment.getUTCFullYear() + years);
    return moment;
  }
}
