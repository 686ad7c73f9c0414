import type { Page } from '@playwright/test';
import { closePhone, expectMore, openPhone } from '../e2e/calls/call_media';
import { press } from '../e2e/filling_in';
import { enter, open } from '../e2e/tuvela';
import { seedConversationId } from '../sandbox/connect/conversation_seeds';

/** In seconds: until the pictures have found their size, and for how long they are weighed. */
const settling = 10;
const weighed = 20;

/** What the network adds to each packet, in bytes. */
const envelope = 28;

/** All bytes that this phone has sent and received for its call, and when that was, in milliseconds. */
const carried = (page: Page): Promise<{ bytes: number; at: number }> =>
  page.evaluate(async (perPacket) => {
    const { connections } = window as unknown as { connections: RTCPeerConnection[] };
    let bytes = 0;
    for (const connection of connections) {
      for (const report of (await connection.getStats()).values()) {
        if (report.type !== 'transport') continue;
        bytes += report.bytesSent + report.bytesReceived;
        bytes += perPacket * (report.packetsSent + report.packetsReceived);
      }
    }
    return { bytes, at: performance.now() };
  }, envelope);

/** What an hour of video costs each of two phones, sent and received, in megabytes. */
export async function weighVideoCall(url: string): Promise<number[]> {
  const phones = await Promise.all([openPhone(url), openPhone(url)]);
  const [doctor, nurse] = await Promise.all(phones.map((phone) => phone.newPage()));
  if (!doctor || !nurse) throw new Error('Two phones are needed');
  await enter(doctor, 'doctor');
  await enter(nurse, 'nurse');
  await open(doctor, `/connect/${seedConversationId('DOCTOR NURSE')}`);
  await press(doctor, 'Appel vidéo');
  await press(nurse, 'Répondre');
  for (const page of [doctor, nurse]) await expectMore(page, 'frames');
  await doctor.waitForTimeout(settling * 1_000);
  const weigh = async (page: Page) => {
    const before = await carried(page);
    await page.waitForTimeout(weighed * 1_000);
    const after = await carried(page);
    const bytesInSecond = ((after.bytes - before.bytes) * 1_000) / (after.at - before.at);
    return (bytesInSecond * 3_600) / 1_000_000;
  };
  const weights = await Promise.all([doctor, nurse].map(weigh));
  await Promise.all(phones.map(closePhone));
  return weights;
}
