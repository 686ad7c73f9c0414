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
