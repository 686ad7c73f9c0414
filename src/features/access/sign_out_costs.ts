import { currentHolders } from '../../core/account/holders';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { type JsonMap, jsonMapOrEmpty } from '../../core/backend/json_map';
import { signedInUserId } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';
import { readAllSecureMaps } from '../../core/offline/secure_map';
import { isWaiting } from '../../core/offline/waiting';
import type { KeptName } from '../../core/platform/kept_names';
import { isOffline } from '../../core/platform/network';
import { readSecure } from '../../core/platform/secure_storage';
import { withTimeLimit } from '../../core/platform/time_limit';
import { serverNow } from '../../core/state/server_clock';
import { type Wording, wordingIn } from '../../core/text/wording';
import { lostOutboxes, readUnsent } from './unsent_words';

/** "Vos messages et photos pas encore envoyés seront effacés de ce téléphone." */
function unsentSentence(unsent: Wording[]): Wording {
  const french = new Intl.ListFormat('fr').format(unsent.map((word) => wordingIn('fr', word)));
  const english = new Intl.ListFormat('en-GB').format(unsent.map((word) => wordingIn('en', word)));
  const ending = unsent.includes(lostOutboxes['tuvela.connect_outbox.v1']) ? 's' : 'es';
  return [
    `Vos ${french} pas encore envoyé${ending} seront effacé${ending} de ce téléphone.`,
    `${english.charAt(0).toUpperCase()}${english.slice(1)} not sent yet will be removed from this phone.`,
  ];
}

/** Under the name itself, or beside it since somebody else has entered hers. */
const holdsPeriodDate = async (): Promise<boolean> =>
  (await readSecure('tuvela.maternity.lmp:owner')) === signedInUserId() ||
  (await readSecure(`tuvela.maternity.lmp:${signedInUserId()}`)) != null;

export const isPatient = (): boolean =>
  currentHolders().getQueryData(homeSummaryProvider.queryKey)?.accountKind === 'PATIENT';

/** What somebody has written about others and not saved; forms name whom they are about by an identifier. */
async function holdsPatientNotes(): Promise<boolean> {
  if (isPatient()) return false;
  const stores = ['tuvela.unsaved_answers.v1', 'tuvela.handoff_draft.v1'] satisfies KeptName[];
  const notes = (await Promise.all(stores.map(readAllSecureMaps))).flat();
  return notes.some(({ owner }) => {
    const [writer, ...about] = String(owner).split(' ');
    return writer === signedInUserId() && about.some((word) => /^[0-9a-f]{8}-[0-9a-f-]{27}$/.test(word));
  });
}

/** She has taken an emergency, and somebody waits for her. */
async function isAwaited(): Promise<boolean> {
  if (isPatient()) return false;
  // After a reload nothing may have read it yet.
  const reading = currentHolders().ensureQueryData(professionalWorklistProvider);
  const list = await withTimeLimit(reading, longestReading).catch(() => []);
  return list.some(({ kind }) => kind === 'EMERGENCY_IN_PROGRESS');
}

/** In milliseconds. */
const longestReading = 2_000;

const longestAlarm = 60 * 60_000;
const longestEmergency = 12 * 60 * 60_000;

/** The calls for help that this phone has kept: she may have looked last at another one than the latest. */
async function readAlerts(userId: string, longest: number): Promise<JsonMap[]> {
  const kept = await keptByPerson('tuvela.emergency_alert.v1', ({ owner }) => String(owner)).load(userId);
  const all = kept ? [kept, ...((kept.others as JsonMap[] | undefined) ?? [])] : [];
  return all.filter(
    ({ isEndRead, triedAt }) => !isEndRead && Number(serverNow()) - Number(triedAt) < longest,
  );
}

/** She has called for help, and somebody may be on the way. */
async function isHelpComing(): Promise<boolean> {
  const alerts = await readAlerts(signedInUserId(), longestEmergency);
  const raised = alerts.flatMap(({ result }) => jsonMapOrEmpty(result).eventId ?? []);
  if (raised.length === 0) return false;
  const reading = import('../../core/account/open_emergencies').then((open) => open.readOpenEmergencies());
  const open = await withTimeLimit(reading, longestReading).catch(() => null);
  // Where nobody can tell, somebody may still come.
  return open === null || open.some((id) => raised.includes(id));
}

/** An alert that nobody has answered yet is sent, or called off, as long as she who has raised it is signed in. */
export async function costOfAlert(userId: string): Promise<Wording | false> {
  const alerts = await readAlerts(userId, longestAlarm);
  const unanswered = alerts.find(({ result }) => result === null);
  if (!unanswered) return false;
  const { isTakenBack, mayHaveArrived } = unanswered;
  if (isTakenBack) {
    return [
      "Votre alerte d'urgence n'est pas encore annulée : quelqu'un peut venir pour rien.",
      'Your emergency alert is not cancelled yet: somebody may come for nothing.',
    ];
  }
  return mayHaveArrived
    ? [
        "Votre alerte d'urgence est peut-être partie : vous ne saurez pas qui vient.",
        "Your emergency alert may have gone out: you won't know who comes.",
      ]
    : [
        "Votre alerte d'urgence n'est pas encore partie : personne ne la recevra.",
        'Your emergency alert has not gone out yet: nobody will get it.',
      ];
}

const notesStay: Wording = [
  'Vos notes sur des patients, pas encore enregistrées, restent sur ce téléphone et vous attendent.',
  "Your notes about patients that aren't saved yet stay on this phone and wait for you.",
];

/** What a sign-out would cost the signed-in person now. */
export async function readSignOutCosts(): Promise<Wording[]> {
  const unsent = await readUnsent(lostOutboxes, signedInUserId());
  const costs: (Wording | false)[] = [
    await costOfAlert(signedInUserId()),
    (await isHelpComing()) && [
      'Votre urgence est en cours : vous ne saurez pas qui vient.',
      "Your emergency is going on: you won't know who comes.",
    ],
    (await isAwaited()) && [
      "Quelqu'un vous attend pour une urgence. Si vous ne pouvez plus venir, dites-le d'abord.",
      "Somebody is waiting for you in an emergency. If you can't come any more, say so first.",
    ],
    unsent.length > 0 && unsentSentence(unsent),
    (await holdsPeriodDate()) && [
      "La date de vos dernières règles n'existe que sur ce téléphone : elle sera effacée.",
      'The date of your last period exists only on this phone: it will be removed.',
    ],
    (await isWaiting('tuvela.bedside_outbox.v1')) && [
      "Des constantes de vos patients ne sont pas encore envoyées. Elles restent sur ce téléphone, et ne partiront que lorsque vous vous y reconnecterez : dites à l'équipe ce qui est urgent.",
      "Some of your patients' vital signs haven't been sent yet. They stay on this phone, and will only be sent once you sign in on it again: tell the team what is urgent.",
    ],
    isOffline() && [
      "Vous ne pourrez vous reconnecter qu'une fois le réseau revenu.",
      "You won't be able to sign in again until the network is back.",
    ],
  ];
  const found = costs.filter((cost) => cost !== false);
  // What only waits for her is no reason to ask.
  return found.length > 0 && (await holdsPatientNotes()) ? [...found, notesStay] : found;
}
