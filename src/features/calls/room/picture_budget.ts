/** How a voice arrives. */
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
/** What the other end reports may be about the time before. */
const oldestReport = 6;

/**
 * On a weak line the picture makes the voice break up. Then it waits until the voice has been well for a while, each
 * time for longer.
 */
export class PictureBudget {
  isHeldBack = false;
  private badFor = 0;
  private wellFor = 0;

  /** How long the voice has to be well first, in seconds. */
  constructor(private patience: number) {}

  /** Once a second. Answers whether the picture has to be turned off or on. */
  look({ lost, delay }: VoiceReport, isOn: boolean): boolean {
    // Somebody has turned it on again herself.
    if (isOn && this.isHeldBack) {
      this.isHeldBack = false;
      this.badFor = -oldestReport;
    }
    const isBad = lost > mostLost || delay > longestDelay;
    this.badFor = isBad ? this.badFor + 1 : 0;
    this.wellFor = isBad ? 0 : this.wellFor + 1;
    if (isOn && this.badFor >= enoughOfBad) {
      this.isHeldBack = true;
      this.badFor = 0;
      return true;
    }
    if (this.isHeldBack && this.wellFor >= this.patience) {
      this.isHeldBack = false;
      this.patience *= 2;
      return true;
    }
    return false;
  }
}
