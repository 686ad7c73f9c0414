/** How far from now; negative for the past. */
export interface Shift {
  years?: number;
  days?: number;
  hours?: number;
  minutes?: number;
  seconds?: number;
}

const hour = 3_600_000;
/** The country has two times of day: Kinshasa's, and one an hour later. */
const inKinshasa = 1;
const inTheEast = 2;

export class Clock {
  /** How far days and instants are ahead of the real time, in milliseconds. */
  ahead = 0;
  private latest = 0;
  private within = 0;

  constructor(private readonly read: () => number = Date.now) {}

  /** The real time, for what phones reckon with as well, such as the end of a token. */
  milliseconds(): number {
    return this.read();
  }

  /** The instant, or one that far from it: `now({ days: -2 })`. */
  now(shift: Shift = {}): string {
    const instant = this.shifted(shift).toISOString();
    return instant.replace('Z', `${String(this.microseconds()).padStart(3, '0')}Z`);
  }

  /** The calendar day, or one that far from it, where clocks are so many hours ahead of UTC. */
  today(shift: Shift = {}, hoursAhead = inKinshasa): string {
    return this.dayOf(this.now(shift), hoursAhead);
  }

  /** The latest day that somebody in the country can call today. */
  latestToday(): string {
    return this.today({}, inTheEast);
  }

  /** The calendar day on which an instant lies there. */
  dayOf(instant: string, hoursAhead = inKinshasa): string {
    return new Date(Date.parse(instant) + hoursAhead * hour).toISOString().slice(0, 10);
  }

  /** Whole years since a day. */
  ageOf(dateOfBirth: string): number {
    const today = this.today();
    const years = Number(today.slice(0, 4)) - Number(dateOfBirth.slice(0, 4));
    return today.slice(5) < dateOfBirth.slice(5) ? years - 1 : years;
  }

  /** The database counts them, so that no two of its rows have the same instant, and a rounded one names none. */
  private microseconds(): number {
    const millisecond = this.read();
    this.within = millisecond === this.latest ? Math.min(this.within + 1, 999) : 1 + (millisecond % 500);
    this.latest = millisecond;
    return this.within;
  }

  private shifted({ years = 0, days = 0, hours = 0, minutes = 0, seconds = 0 }: Shift): Date {
    const moment = new Date(
      this.read() + this.ahead + (((days * 24 + hours) * 60 + minutes) * 60 + seconds) * 1000,
    );
    moment.setUTCFullYear(moment.getUTCFullYear() + years);
    return moment;
  }
}
