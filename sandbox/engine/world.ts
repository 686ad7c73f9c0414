import { randomBytes } from 'node:crypto';
import type { NotificationCategory } from '../../contract/connect/notification_category';
import type {
  CareTeamTitleKey,
  NotificationTitleKey,
  OtherTitleKey,
  PatientTitleKey,
} from '../../contract/connect/notification_title_key';
import { fullAge } from '../../contract/family';
import type { PrivacyScope } from '../../contract/privacy';
import type { Row, Tables } from '../tables';
import { isLetIn } from './caller';
import type { Capabilities } from './capabilities';
import type { Clock } from './clock';
import type { Illness } from './illness';
import type { FileStore } from './storage/file_store';

interface Mail {
  to: string;
  text: string;
  link?: string;
  code?: string;
}

type Notification = Row<'notifications'>;

interface NewsWith<Key extends NotificationTitleKey> {
  category: NotificationCategory;
  titleKey: Key;
  priority?: Notification['priority'];
  payload?: Record<string, string>;
}

export type PatientNews = NewsWith<PatientTitleKey>;
type CareTeamNews = NewsWith<CareTeamTitleKey>;

/** Everything beyond the tables that an answer may need. */
export class World {
  /** Signs access tokens and links. Drawn at the first start. */
  readonly signingKey: string;
  /** What the operator lets the backend suffer from, to see how the application bears it. */
  illness: Illness | null = null;
  /** Whether answers leave out what is null, as the hosted backend may. */
  isTerse = false;
  /** How often each network address may still sign in or renew a session, and when that was so. */
  readonly signInBudgets = new Map<string, { left: number; at: number }>();
  /** Puts everybody out of the rooms of calls; the call server, which holds them, says how. */
  emptyCallRooms: (reason: string) => void = () => {};

  constructor(
    readonly capabilities: Capabilities,
    readonly tables: Tables,
    readonly clock: Clock,
    readonly files: FileStore,
    /** Of the call server, which is this one as well. */
    readonly callAddress = '',
  ) {
    const { secrets } = tables;
    const drawKey = () => secrets.insert({ id: 'signing', value: randomBytes(32).toString('hex') });
    this.signingKey = (secrets.get('signing') ?? drawKey()).value;
    this.moveClock(tables.clockMoves.get('clock')?.days ?? 0);
  }

  /** Lets what happens after days happen now. */
  moveClock(days: number): void {
    const { clockMoves } = this.tables;
    this.clock.ahead = days * 86_400_000;
    if (clockMoves.get('clock')) clockMoves.update('clock', { days });
    else if (days !== 0) clockMoves.insert({ id: 'clock', days });
  }

  sendMail({ to, text, link = undefined, code = undefined }: Mail): void {
    this.send('EMAIL', to, text, link, code);
  }

  sendSms(to: string, text: string, code?: string): void {
    this.send('SMS', to, text, undefined, code);
  }

  /** Puts a line into the person's notification centre, and lets her phones know. */
  notify(userId: string, news: NewsWith<OtherTitleKey>): void {
    this.addLine(userId, news);
  }

  /**
   * Tells one person of a patient. Whatever is about a patient goes this way, also in the next three forms: so each line
   * carries `patient_id`, and its reader learns who is meant. An account without a record has none.
   */
  notifyOf(patientId: string | null, userId: string, news: PatientNews | CareTeamNews): void {
    const { payload } = news;
    this.addLine(userId, patientId ? { ...news, payload: { ...payload, patient_id: patientId } } : news);
  }

  /**
   * Tells whoever acts for a patient. Where she has an account of her own, her guardians can be told in other words, or
   * not at all; where she has none, they are told what she would have been.
   */
  notifySideOf(patientId: string, news: PatientNews, toGuardians: PatientNews | null = news): void {
    const ownUserId = this.tables.patients.get(patientId)?.userId;
    if (ownUserId) this.notifyOf(patientId, ownUserId, news);
    const told = ownUserId ? toGuardians : news;
    if (told) this.notifyGuardians(patientId, told);
  }

  /** Tells those who may act for a child, but not the one who knows already. */
  notifyGuardians(patientId: string, news: PatientNews, knownTo?: string): void {
    const { patients, guardianships } = this.tables;
    if (this.clock.ageOf(patients.mustGet(patientId).dateOfBirth) >= fullAge) return;
    const guardians = guardianships.where(
      (link) => link.patientId === patientId && link.status === 'VERIFIED' && link.guardianUserId !== knownTo,
    );
    for (const { guardianUserId } of guardians) this.notifyOf(patientId, guardianUserId, news);
  }

  /** The professionals whom a patient lets into that part of her record. */
  careTeamOf(patientId: string, scope: PrivacyScope): string[] {
    return this.tables.professionals
      .where(({ id }) => isLetIn(this.tables, this.clock, id, patientId, scope))
      .map(({ id }) => id);
  }

  /** Tells them, but not the one who knows already, and answers how many there are. */
  notifyCareTeam(patientId: string, scope: PrivacyScope, news: CareTeamNews, knownTo?: string): number {
    const team = this.careTeamOf(patientId, scope).filter((id) => id !== knownTo);
    for (const id of team) this.notifyOf(patientId, id, news);
    return team.length;
  }

  private addLine(
    userId: string,
    { category, titleKey, priority = 'normal', payload = {} }: NewsWith<NotificationTitleKey>,
  ): void {
    const createdAt = this.clock.now();
    const line = this.tables.notifications.insert({
      userId,
      category,
      titleKey,
      priority,
      payload,
      createdAt,
      readAt: null,
    });
    this.capabilities.announce(this, line);
  }

  private send(channel: 'EMAIL' | 'SMS', to: string, text: string, link?: string, code?: string): void {
    const sentAt = this.clock.now();
    this.tables.outbox.insert({ channel, to, text, link: link ?? null, code: code ?? null, sentAt });
  }
}
