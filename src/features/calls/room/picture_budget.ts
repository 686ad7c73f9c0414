/** How one's own voice arrives at the other end. */
export interface VoiceReport {
  /** The share that is lost, from 0 to 1. */
  lost: number;
  /** There and back, in seconds. */
  delay: number;
}

const mostLost = 0.1;
const longestDelay = 1.5;
/** In seconds. */
const enoughOfBad = 4;
const firstPatience = 60;

/**
 * On a weak line the picture makes the voice break up. Then it waits until the voice has been well for a while, each
 * time for longer.
 */
export class PictureBudget {
  isHeldBack = false;
  private patience = firstPatience;
  private badFor = 0;
  private wellFor = 0;

  /** Once a second. */
  look({ lost, delay }: VoiceReport, cameraOn: boolean): void {
    const isBad = lost > mostLost || delay > longestDelay;
    this.badFor = isBad ? this.badFor + 1 : 0;
    this.wellFor = isBad ? 0 : this.wellFor + 1;
    // She has turned it on again herself.
    if (cameraOn) this.isHeldBack = false;
    if (cameraOn && this.badFor >= enoughOfBad) {
      this.isHeldBack = true;
      this.badFor = 0;
      this.wellFor = 0;
    } else if (this.isHeldBack && this.wellFor >= this.patience) {
      this.isHeldBack = false;
      this.patience *= 2;
    }
  }
}
