interface Address {
  candidate: string;
  sdpMid?: string;
  sdpMLineIndex?: number;
  usernameFragment?: string;
}

/** One of the two connections of a browser, with the addresses at which it has found itself so far. */
export class Side {
  private readonly found: Address[] = [];
  private ufrag = '';
  private tell: (address: Address) => void = () => {};

  add(address: Address): void {
    // Later nobody could tell any more from whom it came.
    if (typeof address?.candidate !== 'string') throw new TypeError('Not an address');
    this.found.push(address);
    if (address.usernameFragment === this.ufrag) this.tell(address);
  }

  /** From now on these addresses go there. They mean nothing before the description that names this ufrag. */
  reachableBy(ufrag: string, tell: (address: Address) => void): void {
    this.ufrag = ufrag;
    // The place of a section differs between the two; its name doesn't.
    this.tell = ({ sdpMLineIndex: _, ...address }) => tell(address);
    for (const address of this.found) if (address.usernameFragment === ufrag) this.tell(address);
  }
}
