import type { EmergencyCategory } from '../../../contract/emergency';
import { userIdOrNull } from '../../core/backend/stored_session';
import { keptByPerson } from '../../core/offline/kept_by_person';
import type { KeptName } from '../../core/platform/kept_names';
import type { Position } from '../../core/platform/location';
import { serverNow } from '../../core/state/server_clock';
import type { EmergencyTriggerResult } from './emergency_service';

/** What somebody has chosen on the page. */
export interface EmergencyChoices {
  category: EmergencyCategory;
  /** Null until she has said so herself: then it goes by the category. */
  forSelf: boolean | null;
  shareLocation: boolean;
}

export const firstChoices: EmergencyChoices = { category: 'MEDICAL', forSelf: null, shareLocation: true };
/** Whatever has happened to the child, her own record and allergies would mislead whoever comes. */
export const choicesForChild: EmergencyChoices = { ...firstChoices, category: 'PEDIATRIC', forSelf: false };
export const choicesInPregnancy: EmergencyChoices = { ...firstChoices, category: 'OBSTETRIC' };

export const isForSelf = ({ category, forSelf }: EmergencyChoices): boolean =>
  forSelf ?? category !== 'PEDIATRIC';

/** A call for help, from the first try to send it on. */
export interface EmergencyAlert extends EmergencyChoices {
  /** By this the backend knows it again, however often it is sent. */
  clientEventId: string;
  triedAt: number;
  /** What was shared with it. */
  position: Position | null;
  /** Null as long as no answer has come. */
  result: EmergencyTriggerResult | null;
  /** The conversations of emergencies that she had before, as far as the phone knew. */
  earlierConversations: readonly string[];
  /** It has left this phone, whatever became of the answer. */
  mayHaveArrived?: boolean;
  /** She wants nobody to come, and the backend hasn't confirmed that yet. */
  isTakenBack?: boolean;
  /** She knows how it has ended, or has taken it back: the home page needn't tell her any more. */
  isEndRead?: boolean;
}

export interface KeptAlert extends EmergencyAlert {
  owner: string;
  /** The page stood open when this was written; it does so still after a reload. */
  isPageOpen: boolean;
  /** When she last looked at it. */
  seenAt?: number;
  /** Those before it that may still go on: an accident has more than one victim. */
  others?: EmergencyAlert[];
}

const alertHolds = 12 * 60 * 60_000;
/** Whoever comes back later than this may need help with something else: she finds the form first. */
const pageHolds = 60 * 60_000;
/** Networks are gone for longer than minutes, and her page has promised that the alert goes out. */
const tryHolds = pageHolds;

/** No page stays open for so long: an empty battery had set the clock back, and the network has just put it right. */
const clockJump = 30 * 24 * 60 * 60_000;

/** By the milliseconds that this page counts, whatever becomes of the phone's clock. */
const triedHere = new Map<string, number>();
/** While a phone sleeps, its pages count nothing. */
const longestSleep = 24 * 60 * 60_000;

export function nowTried(clientEventId: string): number {
  triedHere.set(clientEventId, performance.now());
  return Number(serverNow());
}

/** When somebody last looked away: no phone sleeps before that. */
let lastHidden = Number.NEGATIVE_INFINITY;
globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'hidden') lastHidden = performance.now();
});

/** The network that brings help back may put the phone's clock right, by days or by the hours that its battery was empty. */
function ageOf({ clientEventId, triedAt }: EmergencyAlert): number {
  const age = Number(serverNow()) - triedAt;
  const tried = triedHere.get(clientEventId) ?? Number.NaN;
  const counted = performance.now() - tried;
  return lastHidden < tried || Math.abs(age - counted) > longestSleep ? counted : age;
}

/** Nobody has heard of it yet, and help may still be wanted: it needs no other press of the button. */
export function mayStillGoOut(alert: EmergencyAlert): boolean {
  const { result, isEndRead, isTakenBack } = alert;
  const age = ageOf(alert);
  return result == null && !isEndRead && !isTakenBack && (age < tryHolds || age > clockJump);
}

const store = keptByPerson('tuvela.emergency_alert.v1' satisfies KeptName, ({ owner }) => String(owner));
let saving: Promise<unknown> = Promise.resolve();

/** One change after the other. It never fails: a phone without room for it sends the alert all the same. */
function change(next: (owner: string) => Promise<unknown>): Promise<unknown> {
  const owner = userIdOrNull();
  saving = saving.then(() => owner && userIdOrNull() === owner && next(owner)).catch(() => {});
  return saving;
}

const load = (owner: string) => store.load(owner) as Promise<KeptAlert | null>;

export const keepAlert = (alert: EmergencyAlert, isPageOpen: boolean): Promise<unknown> =>
  change(async (owner) => {
    const { others = [], ...latest }: Partial<KeptAlert> = (await load(owner).catch(() => null)) ?? {};
    const before = [latest, ...others].filter(
      (each) => each.clientEventId && each.clientEventId !== alert.clientEventId && !each.isEndRead,
    );
    return store.save({ ...alert, others: before, owner, isPageOpen, seenAt: Number(serverNow()) });
  });

const adjust = (changes: (kept: KeptAlert) => Partial<KeptAlert>): Promise<unknown> =>
  change(async (owner) => {
    const kept = await load(owner);
    if (kept) await store.save({ ...kept, ...changes(kept) });
  });

/** What has become of one; what she looks at meanwhile keeps its place. */
export const keepNews = (id: string, news: Partial<EmergencyAlert>): Promise<unknown> =>
  adjust(({ clientEventId, others }) =>
    clientEventId === id
      ? { ...news, seenAt: Number(serverNow()) }
      : { others: others?.map((each) => (each.clientEventId === id ? { ...each, ...news } : each)) },
  );

/** The next opening of the page begins with a new alert. */
export const leaveAlert = (): void => void adjust(() => ({ isPageOpen: false }));

export const noteEndRead = (id: string): void =>
  void adjust(({ clientEventId, others }) =>
    clientEventId === id
      ? { isEndRead: true }
      : { others: others?.filter((each) => each.clientEventId !== id) },
  );

function mayMatter(alert: EmergencyAlert): boolean {
  const { result, isTakenBack, isEndRead } = alert;
  const mayGoOn = result != null || (isTakenBack && !isEndRead);
  return ageOf(alert) < (mayGoOn ? alertHolds : isEndRead ? 0 : tryHolds);
}

/** The last alert of this phone that can still matter. */
export async function readKeptAlert(): Promise<KeptAlert | null> {
  await saving;
  const owner = userIdOrNull();
  const kept = owner ? await load(owner).catch(() => null) : null;
  if (!kept) return null;
  const [first, ...others] = [kept, ...(kept.others ?? [])].filter(mayMatter);
  if (!first) return null;
  // After a reload the page goes on counting from there, unless an empty battery has set the clock back meanwhile.
  for (const each of [first, ...others]) {
    const age = ageOf(each);
    if (age >= 0 && !triedHere.has(each.clientEventId))
      triedHere.set(each.clientEventId, performance.now() - age);
  }
  const { seenAt = kept.triedAt } = kept;
  const isPageOpen =
    first === kept && kept.isPageOpen && !kept.isTakenBack && Number(serverNow()) - seenAt < pageHolds;
  const { earlierConversations = [] } = first;
  return { ...first, owner: kept.owner, others, isPageOpen, earlierConversations };
}
