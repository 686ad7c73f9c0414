import type { IncomingMessage, Server } from 'node:http';
import type { Duplex } from 'node:stream';
import { DisconnectReason, LeaveRequest_Action, SignalRequest, SignalResponse } from '@livekit/protocol';
import { type WebSocket, WebSocketServer } from 'ws';
import type { World } from '../engine/world';
import { Guest } from './guest';
import { type Invitation, invitationOf } from './place_in_room';
import { Room, serverInfo } from './room';

const longestAbsence = 8_000;

/** The call server: it speaks with the client of calls, and connects two browsers without carrying media. */
export class CallService {
  private readonly rooms = new Map<string, Room>();
  private readonly sockets = new WebSocketServer({ noServer: true });
  private readonly watching = setInterval(() => {
    for (const room of this.rooms.values()) room.checkLines();
  }, 1_000);

  constructor(
    server: Server,
    private readonly world: World,
  ) {
    server.on('upgrade', (request, socket, head) => {
      // A line that breaks, or an address that is none, is the end of this socket alone.
      socket.on('error', () => socket.destroy());
      try {
        this.upgrade(request, socket, head);
      } catch {
        socket.destroy();
      }
    });
    world.emptyCallRooms = (reason) => {
      for (const room of this.rooms.values())
        room.empty(DisconnectReason[reason as keyof typeof DisconnectReason]);
    };
  }

  close(): void {
    clearInterval(this.watching);
    for (const socket of this.sockets.clients) socket.terminate();
  }

  private upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost');
    const invitation = invitationIn(searchParams, this.world);
    if (pathname !== '/rtc' || !invitation) {
      socket.end(
        `HTTP/1.1 ${invitation ? '404 Not Found' : '401 Unauthorized'}\r\nConnection: close\r\n\r\n`,
      );
      return;
    }
    this.sockets.handleUpgrade(request, socket, head, (opened) => {
      const isChromium = /Chrom/.test(request.headers['user-agent'] ?? '');
      this.admit(opened, invitation, isChromium, searchParams);
    });
  }

  private admit(
    socket: WebSocket,
    invitation: Invitation,
    isChromium: boolean,
    asked: URLSearchParams,
  ): void {
    const { room: name, userId } = invitation;
    const room = this.rooms.get(name) ?? new Room(name);
    this.rooms.set(name, room);
    const sid = asked.get('reconnect') === '1' ? asked.get('sid') : null;
    const known = room.guests.find((guest) => guest.sid === sid && guest.identity === userId);
    if ((sid && !known) || room.isFullFor(userId)) {
      const action = sid ? LeaveRequest_Action.RECONNECT : LeaveRequest_Action.DISCONNECT;
      socket.send(new SignalResponse({ message: { case: 'leave', value: { action } } }).toBinary());
      return;
    }
    const guest = known ?? new Guest(userId, invitation.name, isChromium, socket);
    socket.on('error', () => socket.terminate());
    socket.on('message', (data: Buffer) => {
      try {
        room.hear(guest, SignalRequest.fromBinary(data));
      } catch {
        socket.terminate();
      }
    });
    socket.on('close', () => {
      // A lost line comes back on another socket.
      setTimeout(() => guest.isOn(socket) && room.leave(guest), longestAbsence).unref();
    });
    if (known) known.resume(socket, serverInfo);
    else room.enter(guest);
  }
}

const invitationIn = (asked: URLSearchParams, world: World): Invitation | null =>
  invitationOf(asked.get('access_token') ?? '', world);

/**
 * The client asks over HTTP why it wasn't let in. Where it hears that its newer way of speaking isn't known here, it
 * takes the older one.
 */
export function answerCallValidation(request: Request, path: string, world: World): Response {
  if (path !== 'validate') return new Response('Not found', { status: 404 });
  const isInvited = invitationIn(new URL(request.url).searchParams, world);
  return new Response(isInvited ? 'success' : 'invalid token', { status: isInvited ? 200 : 401 });
}
