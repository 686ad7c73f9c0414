import { type ComponentType, lazy } from 'react';

/** A view in a file of its own that the pages do without when it can't be had. */
export const lateView = <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  lazy(async (): Promise<{ default: ComponentType<Props> }> => {
    try {
      return { default: await load() };
    } catch {
      return { default: () => null };
    }
  });
