export interface CoverProps {
  /** Told while something lies over the pages. */
  onCover: (isCovered: boolean) => void;
}
