import { illnesses } from '../engine/illness';
import type { Decision } from '../engine/implementation';

export const homeDecisions: Record<string, Decision> = {
  move_clock: {
    title: 'Move the clock',
    subjects: ({ clockMoves }) => [
      { id: 'clock', label: `${clockMoves.get('clock')?.days ?? 0} days ahead of the real time` },
    ],
    fields: { days: 'Days ahead of the real time' },
    decide: (_id, world, { days }) => world.moveClock(Number(days) || 0),
  },
  make_ill: {
    title: 'Make the backend ill for a while',
    subjects: () =>
      Object.entries({ well: 'Well again', ...illnesses }).map(([id, label]) => ({ id, label })),
    fields: { minutes: 'Minutes it will last (5)', seconds: 'Seconds that slow answers take (8)' },
    decide(name, world, { minutes, seconds }) {
      const endsAt = Date.now() + (Number(minutes) || 5) * 60_000;
      world.illness = { name, seconds: Number(seconds) || 8, endsAt };
    },
  },
  declare_maintenance: {
    title: 'Declare a maintenance',
    subjects: ({ maintenance }) =>
      maintenance.all().length > 0 ? [] : [{ id: 'platform', label: 'Tuvela' }],
    fields: {
      message_fr: 'Message in French',
      message_en: 'Message in English',
      minutes: 'Minutes it will last',
    },
    decide(_id, { tables, clock }, { message_fr: messageFr = '', message_en: messageEn = '', minutes }) {
      const until = minutes ? clock.now({ minutes: Number(minutes) }) : null;
      tables.maintenance.insert({ id: 'platform', messageFr, messageEn, until });
    },
  },
  end_maintenance: {
    title: 'End the maintenance',
    subjects: ({ maintenance }) => maintenance.all().map(({ id }) => ({ id, label: 'Tuvela' })),
    decide: (id, { tables }) => tables.maintenance.remove(id),
  },
};
