import type { ConsultationMode } from '../../contract/appointments';
import type { Professional } from '../account/provider_tables';
import { mayWork } from '../engine/at_work';
import type { Tables } from '../tables';
import type { ConsultationPeriod } from './tables';

type Period = Omit<ConsultationPeriod, 'id' | 'userId'>;

const weekdays = ['Lundi', 'Mardi', 'Mercredi', 'Jeudi', 'Vendredi', 'Samedi', 'Dimanche'];

const modesByKind: Record<string, ConsultationMode[]> = {
  IN_PERSON: ['IN_PERSON'],
  TELECONSULTATION: ['VIDEO', 'AUDIO'],
};

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/** An hour with its sign, or one that stands before or behind a dash: "8-12h". */
const hourOfDay =
  /(?<![\d.])([01]?\d|2[0-3])(?: ?[:h] ?([0-5]\d)?(?!\d)|(?= ?[-–à] ?\d)|(?<=[-–à] ?\d\d?)(?!\d))/gi;

/** "08:00 – 16:00", or "8h-12h et 14h-17h30"; none where a time has no partner, or isn't after the one before. */
function readHours(text: string): [start: string, end: string][] {
  const found = [...text.matchAll(hourOfDay)].map(
    ([, hour = '', minute = '00']) => `${hour.padStart(2, '0')}:${minute}`,
  );
  const isInOrder = found.every((time, index) => index === 0 || time > (found[index - 1] ?? ''));
  if (found.length % 2 === 1 || !isInOrder) return [];
  return found.flatMap((start, index) => (index % 2 === 0 ? [[start, found[index + 1] ?? start]] : []));
}

/** The week that a professional's application tells: on which days, from when to when, and in which ways. */
function weekOfApplication(tables: Tables, { id, details }: Readonly<Professional>): Period[] {
  const hours = readHours(String(details.schedule ?? ''));
  const modes = listOf(details.consultation_modes).flatMap((kind) => modesByKind[String(kind)] ?? []);
  if (modes.length === 0) return [];
  const days = listOf(details.schedule_days);
  const workplace = tables.careers.get(id)?.mainWorkplace ?? null;
  const facility = tables.organisations.find((each) => each.id === workplace)?.legalName ?? workplace;
  return weekdays.flatMap((day, index) =>
    days.includes(day) || days.includes('24 h/24')
      ? hours.map(([start, end]) => ({
          weekday: index + 1,
          start,
          end,
          modes,
          facility: modes.includes('IN_PERSON') ? facility : null,
        }))
      : [],
  );
}

/** Nobody is sent where she doesn't work any more; a facility that hasn't answered yet is none that she has left. */
function hasLeft({ organisations, affiliations }: Tables, userId: string, facility: string | null): boolean {
  const work = affiliations.where(
    (each) => each.userId === userId && organisations.get(each.organisationId)?.legalName === facility,
  );
  return work.length > 0 && work.every(({ status }) => status === 'ENDED' || status === 'DECLINED');
}

/** When patients can ask for an appointment: what was published, or else what an approved application tells. */
export function consultationWeek(tables: Tables, userId: string): Period[] {
  const professional = tables.professionals.get(userId);
  if (!professional || !mayWork(tables, userId)) return [];
  const published = tables.consultationPeriods.where((period) => period.userId === userId);
  const week = published.length > 0 ? published : weekOfApplication(tables, professional);
  return week.map((period) =>
    hasLeft(tables, userId, period.facility) ? { ...period, facility: null } : period,
  );
}
