import { createSocket, type Socket } from 'node:dgram';
import type { AddressInfo } from 'node:net';
import type { BrowserContext } from '@playwright/test';

/** What a page asks for each address at which one of the two phones can be reached. */
type PortThrough = (address: string, port: number) => Promise<number>;

/**
 * The line between two phones. All sound and pictures go through it, and it can be weak, or cut as in a tunnel: browsers can
 * only cut off a page's own requests.
 */
export class Line {
  /** The share of everything that gets lost: 1 for a tunnel. */
  lost = 0;
  private readonly sockets: Socket[] = [];

  /** Leads whatever this phone sends to others, and they to it, through the line. */
  async lay(phone: BrowserContext): Promise<void> {
    await phone.exposeFunction('portThrough', this.portThrough);
    await phone.addInitScript(() => {
      const { portThrough } = window as unknown as { portThrough: PortThrough };
      const lead = async (given?: RTCIceCandidateInit | null): Promise<RTCIceCandidateInit | null> => {
        const parts = given?.candidate?.split(' ') ?? [];
        const [, , protocol, , address = '', port] = parts;
        if (protocol?.toLowerCase() !== 'udp' || !/^[\d.]+$/.test(address)) return null;
        parts[5] = String(await portThrough(address, Number(port)));
        return { ...given, candidate: parts.join(' ') };
      };
      window.RTCPeerConnection = class extends RTCPeerConnection {
        constructor(settings?: RTCConfiguration) {
          super(settings);
          // The other phone hears of no address that leads past the line.
          const tellThrough = (tell: ((event: object) => void) | null) =>
            this.addEventListener('icecandidate', async ({ candidate }) => {
              const led = await lead(candidate?.toJSON());
              if (led) tell?.({ candidate: led });
            });
          Object.defineProperty(this, 'onicecandidate', { set: tellThrough });
        }
        override async addIceCandidate(given?: RTCIceCandidateInit | null): Promise<void> {
          const led = await lead(given);
          if (led) await super.addIceCandidate(led);
        }
      };
    });
  }

  close(): void {
    for (const socket of this.sockets) socket.close();
  }

  private portThrough: PortThrough = async (address, port) => {
    const entrance = await this.open();
    const exits = new Map<number, Promise<Socket>>();
    entrance.on('message', async (packet, from) => {
      if (Math.random() < this.lost) return;
      const exit = exits.get(from.port) ?? this.open();
      if (!exits.has(from.port)) {
        exits.set(from.port, exit);
        (await exit).on('message', (answer) => {
          if (Math.random() >= this.lost) entrance.send(answer, from.port, from.address);
        });
      }
      (await exit).send(packet, port, address);
    });
    return (entrance.address() as AddressInfo).port;
  };

  private async open(): Promise<Socket> {
    const socket = createSocket('udp4');
    this.sockets.push(socket);
    socket.on('error', () => {});
    await new Promise<void>((ready) => socket.bind(0, ready));
    return socket;
  }
}
