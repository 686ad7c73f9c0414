import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import { locationInFamily } from '../../core/account/patient_location';
import { keptQueue } from '../../core/offline/kept_queue';
import type { OutboxName } from '../../core/platform/kept_names';
import { isOffline } from '../../core/platform/network';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { PromptCard } from './prompt_card';
import { type OwnedReading, placeOfReading, useNamesOf } from './reading_places';
import { openTile, type ToolTile } from './tool_grid';

/** What may wait on this phone, as far as its place needs it. */
interface Waiting extends Partial<OwnedReading> {
  rejected_code?: string;
  /** Of what she feels or has measured: whether somebody has to see her now, whatever the network does. */
  isGrave?: boolean;
}

interface Place {
  one: Wording;
  more: Wording;
  /** What is said of an emergency, where that isn't up to the care team. */
  danger?: Wording;
  opens: (entries: Waiting[]) => ToolTile['opens'];
}

const placeOfFirst = ([first]: Waiting[]): ToolTile['opens'] =>
  first?._patient ? placeOfReading({ ...first, _patient: first._patient }) : '/measurements';

const callThem: Wording = [
  "Appelez-la, ou allez à l'hôpital maintenant.",
  'Call them, or go to the hospital now.',
];

/** Whoever has measured at a bed is herself of the team. */
const dangerAtBed: Wording = [
  "Valeur dangereuse : prévenez vous-même l'équipe de soins.",
  'Dangerous value: tell the care team yourself.',
];

const sideEffect = {
  one: ['effet indésirable', 'side effect'],
  more: ['effets indésirables', 'side effects'],
} satisfies Partial<Place>;

/** What may wait on this phone, and where it was written. */
const places: Record<OutboxName, Place> = {
  'tuvela.connect_outbox.v1': { one: 'message', more: 'messages', opens: () => '/connect' },
  'tuvela.picture_outbox.v1': {
    one: ['image', 'picture'],
    more: ['images', 'pictures'],
    opens: () => '/connect',
  },
  'tuvela.photo_outbox.v1': { one: 'photo', more: 'photos', opens: () => '/photos' },
  'tuvela.measurement_outbox.v1': {
    one: ['mesure', 'reading'],
    more: ['mesures', 'readings'],
    opens: placeOfFirst,
  },
  'tuvela.bedside_outbox.v1': {
    one: ['constante', 'vital sign'],
    more: ['constantes', 'vital signs'],
    danger: dangerAtBed,
    // The list of patients marks them.
    opens: (readings) =>
      new Set(readings.map(({ _patient }) => _patient)).size > 1 ? '/pro/patients' : placeOfFirst(readings),
  },
  'tuvela.smart_session_outbox.v1': {
    one: ['enregistrement de capteur', 'sensor recording'],
    more: ['enregistrements de capteurs', 'sensor recordings'],
    opens: () => '/smart-health',
  },
  'tuvela.side_effect_outbox.v1': {
    ...sideEffect,
    opens: ([first]) => locationInFamily('/oncology/treatment', first?._patient ?? ''),
  },
  'tuvela.adverse_event_outbox.v1': {
    ...sideEffect,
    opens: ([first]) => locationInFamily('/medications', first?._patient ?? ''),
  },
  'tuvela.dose_outbox.v1': {
    one: ['prise de médicament', 'dose'],
    more: ['prises de médicament', 'doses'],
    opens: ([first]) => locationInFamily('/medications', first?._patient ?? ''),
  },
};

const outboxes = Object.entries(places).map(([name, place]) => ({
  queue: keptQueue<Waiting>(name as OutboxName),
  ...place,
}));

async function readUnsent() {
  const read = outboxes.map(async ({ queue, opens, ...words }) => {
    const entries = await queue.read();
    const grave = entries.filter((entry) => entry.isGrave);
    // Whoever is in danger isn't looked for among the others.
    const shown = grave.length > 0 ? grave : entries;
    return {
      ...words,
      count: entries.length,
      isRefused: entries.some((entry) => entry.rejected_code),
      isGrave: grave.length > 0,
      isForHelp: !words.danger && entries.some((entry) => entry.isGrave !== undefined),
      readings: shown.flatMap(({ _patient, _label }) => (_patient ? { _patient, _label } : [])),
      opens: () => openTile(opens(shown)),
    };
  });
  return (await Promise.all(read)).filter(({ count }) => count > 0);
}

/** What is just being sent has gone by then, and needs no word. */
const timeToSend = 3_000;

const unsentProvider = queryOptions({
  queryKey: ['unsent'],
  async queryFn() {
    const unsent = await readUnsent();
    if (unsent.length === 0 || isOffline()) return unsent;
    await new Promise((resolve) => setTimeout(resolve, timeToSend));
    return readUnsent();
  },
  staleTime: 0,
});

/** Says that something hasn't reached anybody yet, and leads there; nothing when all has. */
export function UnsentCard() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const { data: unsent = [] } = useQuery(unsentProvider);
  useEffect(() => {
    const readAgain = () => void holders.invalidateQueries(unsentProvider);
    const ends = outboxes.map(({ queue }) => queue.onChange(readAgain));
    return () => {
      for (const end of ends) end();
    };
  }, [holders]);
  const refused = unsent.find(({ isRefused }) => isRefused);
  const dangers = unsent.filter(({ isGrave }) => isGrave);
  const first = dangers[0] ?? refused ?? unsent[0];
  const readings = (dangers.length > 0 ? dangers : unsent).flatMap((each) => each.readings);
  const nameOf = useNamesOf(readings);
  const counts = unsent.map(({ count, one, more }) => `${count} ${text(count > 1 ? more : one)}`);
  const names = [...new Set(readings.flatMap((reading) => nameOf(reading) ?? []))].join(', ');
  const later = refused
    ? pickLocalized('Un envoi a été refusé : voyez pourquoi.', 'Something was refused: see why.')
    : pickLocalized('Sera envoyé dès que le réseau revient.', 'Will be sent once there is a network.');
  const toDo = dangers.map(({ danger = callThem }) => text(danger));
  const what = [
    unsent.some(({ isForHelp }) => isForHelp) &&
      pickLocalized("Votre équipe de soins n'est pas prévenue.", "Your care team doesn't know yet."),
    ...(toDo.length > 0 ? new Set(toDo) : [later]),
  ]
    .filter(Boolean)
    .join(' ');
  return (
    first && (
      <PromptCard
        icon={<IcRoundCloudOff />}
        tone={dangers.length > 0 || refused ? 'red' : 'orange'}
        urgent={dangers.length > 0}
        title={`${pickLocalized('Pas encore envoyé :', 'Not sent yet:')} ${counts.join(', ')}`}
        subtitle={names ? `${names}. ${what}` : what}
        onPress={first.opens}
      />
    )
  );
}
