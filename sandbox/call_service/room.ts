import {
  ConnectionQuality,
  DisconnectReason,
  LeaveRequest_Action,
  ParticipantInfo_State,
  type SessionDescription,
  type SignalRequest,
  SignalTarget,
} from '@livekit/protocol';
import { firstMidOf, forwardedOffer, loopAnswer, loopOffer, returnedAnswer, ufragOf } from './descriptions';
import type { Guest } from './guest';

/** What the client asks of a server before it speaks with two connections. */
export const serverInfo = { version: '1.9.0', protocol: 16 };

const longestReturn = 3_000;
const longestSilence = 7_000;

/** How far the connections of a guest have come. */
interface Wiring {
  /** The newest offer of her sending side. */
  offer: SessionDescription | null;
  /** It waits until the other one can take it. */
  isHeld: boolean;
  /** Her own receiving side, while she waits alone. */
  loop: { ufrag: string; answer: string } | null;
  hasWaited: boolean;
}

/**
 * Connects two browsers directly, each of which believes that it talks to a media server: what one sends goes to where
 * the other receives. Whoever is alone sends to herself, since the client counts as connected only then.
 */
export class Room {
  private readonly wirings = new Map<Guest, Wiring>();
  private returning: NodeJS.Timeout | null = null;

  constructor(readonly name: string) {}

  get guests(): Guest[] {
    return [...this.wirings.keys()];
  }

  isFullFor = (identity: string): boolean =>
    this.guests.filter((guest) => guest.identity !== identity).length > 1;

  enter(guest: Guest): void {
    for (const former of this.guests) {
      if (former.identity !== guest.identity) continue;
      this.leave(former);
      former.putOut(DisconnectReason.DUPLICATE_IDENTITY);
    }
    const waiting = this.otherThan(guest);
    if (waiting && !waiting.canMove && this.wirings.get(waiting)?.hasWaited) this.letReturn(waiting);

    const other = this.otherThan(guest);
    const wiring: Wiring = { offer: null, isHeld: false, loop: null, hasWaited: false };
    this.wirings.set(guest, wiring);
    guest.send({
      case: 'join',
      value: {
        room: { sid: `RM_${this.name}`, name: this.name },
        participant: guest.info,
        otherParticipants: other ? [other.info] : [],
        serverInfo,
        subscriberPrimary: false,
        pingInterval: 5,
        pingTimeout: 15,
      },
    });
    other?.send({ case: 'update', value: { participants: [guest.info] } });

    const others = other && this.wirings.get(other);
    if (!other) {
      wiring.isHeld = this.returning !== null;
    } else if (others?.hasWaited) {
      // She has to offer again first, or what she sends besides sound and picture would stay cut off.
      wiring.isHeld = true;
      other.send({ case: 'mediaSectionsRequirement', value: { numAudios: 0, numVideos: 0 } });
    }
  }

  leave(guest: Guest): void {
    if (!this.wirings.delete(guest)) return;
    const other = this.otherThan(guest);
    if (!other) return;
    const participants = [guest.infoWith(ParticipantInfo_State.DISCONNECTED)];
    other.send({ case: 'update', value: { participants } });
    this.letReturn(other);
  }

  empty(reason: DisconnectReason): void {
    const { guests } = this;
    this.wirings.clear();
    for (const guest of guests) guest.putOut(reason);
  }

  hear(guest: Guest, { message }: SignalRequest): void {
    guest.heardAt = performance.now();
    if (!this.wirings.has(guest)) return;
    switch (message.case) {
      case 'pingReq':
        guest.pinged(message.value.timestamp);
        break;
      case 'addTrack':
        guest.publish(message.value);
        this.tellAbout(guest);
        break;
      case 'mute':
        guest.mute(message.value.sid, message.value.muted);
        this.tellAbout(guest);
        break;
      case 'trackSetting':
        this.otherThan(guest)?.sendPictures(message.value.trackSids, !message.value.disabled);
        break;
      case 'offer':
        void this.offered(guest, message.value);
        break;
      case 'answer':
        guest.answered(message.value.id, message.value.sdp);
        break;
      case 'trickle': {
        const { target, candidateInit } = message.value;
        const side = target === SignalTarget.PUBLISHER ? guest.publisher : guest.subscriber;
        side.add(JSON.parse(candidateInit));
        break;
      }
      case 'leave':
        this.leave(guest);
    }
  }

  /** Nothing else tells one of them that the line of the other one is gone. */
  checkLines(): void {
    for (const guest of this.guests) {
      const isLost = performance.now() - guest.heardAt > longestSilence;
      if (isLost === guest.isLost) continue;
      guest.isLost = isLost;
      const quality = isLost ? ConnectionQuality.LOST : ConnectionQuality.EXCELLENT;
      const updates = [{ participantSid: guest.sid, quality }];
      this.otherThan(guest)?.send({ case: 'connectionQuality', value: { updates } });
    }
  }

  private otherThan = (guest: Guest): Guest | undefined => this.guests.find((other) => other !== guest);

  private tellAbout(guest: Guest): void {
    this.otherThan(guest)?.send({ case: 'update', value: { participants: [guest.info] } });
  }

  /** Lets her begin anew. Whoever comes meanwhile waits for her a little. */
  private letReturn(guest: Guest): void {
    this.wirings.delete(guest);
    guest.send({ case: 'leave', value: { action: LeaveRequest_Action.RECONNECT } });
    if (this.returning) clearTimeout(this.returning);
    this.returning = setTimeout(() => {
      this.returning = null;
      for (const waiting of this.guests) if (this.guests.length === 1) this.release(waiting);
    }, longestReturn).unref();
  }

  private release(guest: Guest): void {
    const wiring = this.wirings.get(guest);
    if (!wiring?.isHeld) return;
    wiring.isHeld = false;
    if (wiring.offer) void this.offered(guest, wiring.offer);
  }

  private async offered(guest: Guest, offer: SessionDescription): Promise<void> {
    const wiring = this.wirings.get(guest);
    if (!wiring) return;
    wiring.offer = offer;
    if (wiring.isHeld) return;
    const other = this.otherThan(guest);
    const answer = other
      ? await this.askOther(guest, other, offer.sdp)
      : await this.askHerself(guest, wiring, offer.sdp);
    guest.send({ case: 'answer', value: { type: 'answer', sdp: answer, id: offer.id } });
    if (!other) {
      const sdpMid = firstMidOf(offer.sdp);
      guest.subscriber.reachableBy(ufragOf(answer), (address) => {
        // The way to herself gives way at once when somebody comes.
        const candidate = address.candidate.replace(/^(\S+ \S+ \S+) \d+/, '$1 1');
        guest.trickle(SignalTarget.PUBLISHER, { ...address, candidate, sdpMid });
      });
    } else {
      other.subscriber.reachableBy(ufragOf(answer), (address) =>
        guest.trickle(SignalTarget.PUBLISHER, address),
      );
      this.release(other);
    }
  }

  private async askOther(guest: Guest, other: Guest, offer: string): Promise<string> {
    if (guest.forgetUnsent(offer)) this.tellAbout(guest);
    const hasWaited = this.wirings.get(other)?.hasWaited ?? false;
    const asking = other.ask(forwardedOffer(offer, guest.streamsIn(offer), hasWaited));
    guest.publisher.reachableBy(ufragOf(offer), (address) => other.trickle(SignalTarget.SUBSCRIBER, address));
    return returnedAnswer(await asking, guest.pictureForm);
  }

  private async askHerself(guest: Guest, wiring: Wiring, offer: string): Promise<string> {
    const ufrag = ufragOf(offer);
    if (wiring.loop?.ufrag !== ufrag) {
      wiring.hasWaited = true;
      wiring.loop = { ufrag, answer: await guest.ask(loopOffer(offer)) };
    }
    return loopAnswer(offer, wiring.loop.answer);
  }
}
