/** The payload of a Bluetooth health device could not be read. */
export class GattDecodeError extends Error {
  override readonly name = 'GattDecodeError';

  override toString(): string {
    return `GattDecodeError(${this.message})`;
  }
}
