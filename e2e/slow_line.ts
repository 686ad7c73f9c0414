import { type AddressInfo, connect, createServer, type Server, type Socket } from 'node:net';

/**
 * A line that takes in at once whatever a page sends, as a phone's buffer does, and delivers large things only when it
 * is let go on.
 */
export class SlowLine {
  private readonly held: (() => void)[] = [];
  private readonly sockets = new Set<Socket>();
  private readonly server: Server;

  /** What one connection may send while the line is slow, in bytes. */
  constructor(
    sandboxUrl: string,
    private readonly mostAtOnce = 200_000,
  ) {
    const { hostname, port } = new URL(sandboxUrl);
    this.server = createServer((phone) => {
      const backend = connect(Number(port), hostname);
      for (const socket of [phone, backend]) this.sockets.add(socket.on('error', () => {}));
      backend.pipe(phone);
      phone.on('close', () => backend.destroy());
      let sent = 0;
      phone.on('data', (bytes) => {
        sent += bytes.length;
        if (sent < this.mostAtOnce) backend.write(bytes);
        else this.held.push(() => backend.write(bytes));
      });
    });
  }

  async open(): Promise<string> {
    await new Promise<void>((ready) => this.server.listen(0, '127.0.0.1', ready));
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  deliver(): void {
    for (const send of this.held.splice(0)) send();
  }

  close(): void {
    for (const socket of this.sockets) socket.destroy();
    this.server.close();
  }
}
