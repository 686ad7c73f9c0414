import { createServer, get, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { LeaveRequest_Action, SignalRequest, SignalResponse, TrickleRequest } from '@livekit/protocol';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { Clock } from '../engine/clock';
import { FileStore } from '../engine/storage/file_store';
import { World } from '../engine/world';
import * as everything from '../everything';
import { createTables } from '../tables';
import { CallService } from './call_service';
import { placeInRoom } from './place_in_room';

let server: Server;
let calls: CallService;
let world: World;
/** Seconds after the start. */
let later = 0;

beforeEach(async () => {
  later = 0;
  server = createServer();
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
  const tables = createTables();
  const address = `ws://127.0.0.1:${(server.address() as AddressInfo).port}`;
  world = new World(
    everything,
    tables,
    new Clock(() => Date.now() + later * 1000),
    new FileStore(tables),
    address,
  );
  calls = new CallService(server, world);
});
afterEach(async () => {
  calls.close();
  await new Promise((closed) => server.close(closed));
});

const tokenOf = (userId: string, room = 'call') => placeInRoom(world, { room, userId, name: userId }).token;

/** The first thing that the server says, or with what it refuses the connection. */
const knock = (token: string, more = '') =>
  new Promise<SignalResponse['message'] | string>((answer) => {
    const socket = new WebSocket(`${world.callAddress}/rtc?access_token=${token}${more}`);
    socket.on('message', (data: Buffer) => answer(SignalResponse.fromBinary(data).message));
    socket.on('error', ({ message }) => answer(message));
  });

test('only two people with a token of ours meet in a room', async () => {
  const token = tokenOf('anna');
  expect(await knock(`${token}x`)).toContain('401');
  expect(await knock(token)).toMatchObject({ case: 'join', value: { otherParticipants: [] } });
  const joined = { case: 'join', value: { otherParticipants: [{ identity: 'anna', name: 'anna' }] } };
  expect(await knock(tokenOf('bob'))).toMatchObject(joined);
  const refused = { case: 'leave', value: { action: LeaveRequest_Action.DISCONNECT } };
  expect(await knock(tokenOf('carl'))).toMatchObject(refused);
  expect(await knock(tokenOf('carl', 'another call'))).toMatchObject({ case: 'join' });
  later = 7 * 3600;
  expect(await knock(token)).toContain('401');
});

test('whoever comes back to a room that has forgotten her begins anew', async () => {
  const again = { case: 'leave', value: { action: LeaveRequest_Action.RECONNECT } };
  expect(await knock(tokenOf('anna'), '&reconnect=1&sid=PA_unknown')).toMatchObject(again);
});

test('what nobody can read ends the line of whoever sends it, and nothing else', async () => {
  const lineOf = async (message: SignalRequest['message'] | null) => {
    const socket = new WebSocket(`${world.callAddress}/rtc?access_token=${tokenOf('anna')}`);
    const closed = new Promise((resolve) => socket.on('close', resolve));
    await new Promise((joined) => socket.once('message', joined));
    socket.send(message ? new SignalRequest({ message }).toBinary() : 'no message');
    await closed;
  };
  const headers = { connection: 'upgrade', upgrade: 'websocket' };
  const noAddress = `${world.callAddress.replace('ws', 'http')}//`;
  await new Promise((ended) => get(noAddress, { headers }).on('error', ended));
  await lineOf(null);
  for (const candidateInit of ['null', '{"usernameFragment":"x"}', '{']) {
    await lineOf({ case: 'trickle', value: new TrickleRequest({ candidateInit }) });
  }
  expect(await knock(tokenOf('bob'))).toMatchObject({ case: 'join' });
});
