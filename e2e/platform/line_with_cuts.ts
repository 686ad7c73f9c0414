import { once } from 'node:events';
import { createServer, request, type Server } from 'node:http';
import { type AddressInfo, connect, createServer as createRelay, type Socket } from 'node:net';

async function portOf(server: Server | ReturnType<typeof createRelay>): Promise<number> {
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return (server.address() as AddressInfo).port;
}

/**
 * A line that breaks at the worst moment: the backend has done what it was asked, and its answer is on the way. It stands
 * on both sides of nginx, since nobody between phone and nginx can read what passes.
 */
export class LineWithCuts {
  /** Which requests have reached the backend, by the end of their address. */
  readonly arrived: string[] = [];
  private readonly phones = new Set<Socket>();
  private losesAnswerTo: string | null = null;

  private readonly backend = createServer((asked, reply) => {
    const { method, headers, url = '' } = asked;
    const name = url.split('/').pop() ?? '';
    if (method !== 'GET') this.arrived.push(name);
    const onwards = request(this.backendUrl + url, { method, headers }, (answer) => {
      if (name === this.losesAnswerTo) {
        this.losesAnswerTo = null;
        for (const phone of this.phones) phone.resetAndDestroy();
        answer.resume();
      } else {
        reply.writeHead(answer.statusCode ?? 500, answer.headers);
        answer.pipe(reply);
      }
    });
    asked.pipe(onwards.on('error', () => reply.destroy()));
  });

  private readonly relay = createRelay((phone) => {
    const site = connect(this.sitePort, '127.0.0.1');
    this.phones.add(phone);
    phone.on('error', () => {}).on('close', () => this.phones.delete(phone) && site.destroy());
    site.on('error', () => {}).on('close', () => phone.destroy());
    phone.pipe(site).pipe(phone);
  });

  constructor(
    private readonly backendUrl: string,
    private readonly sitePort: number,
  ) {}

  /** Where the site finds its backend. */
  openBackend = async (): Promise<string> => `http://127.0.0.1:${await portOf(this.backend)}`;

  openToPhones = (): Promise<number> => portOf(this.relay);

  /** The next request of this name is answered, and nobody hears of it. */
  loseAnswerTo(name: string): void {
    this.losesAnswerTo = name;
  }

  close(): void {
    this.relay.close();
    for (const phone of this.phones) phone.destroy();
    this.backend.close();
    this.backend.closeAllConnections();
  }
}
