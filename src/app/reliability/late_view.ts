import { type ComponentType, lazy } from 'react';

export interface CoverProps {
  /** Told while something lies over the pages. */
  onCover: (isCovered: boolean) => void;
}

/** A view in a file of its own that the pages do without when it can't be had. */
export const lateView = <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  lazy(async (): Promise<{ default: ComponentType<Props> }> => {
    try {
      return { default: await load() };
    } catch {
      return { default: () => null };
    }
  });
