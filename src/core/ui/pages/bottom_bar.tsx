import { createContext, type ReactNode, useContext } from 'react';
import { createPortal } from 'react-dom';

/** Where the page that is around has room for its main action; undefined where there is no page, as in a sheet. */
export const BottomBarPlace = createContext<HTMLElement | null | undefined>(undefined);

/** Puts what stands in it to the bottom of the page, where it stays while the content scrolls. */
export function BottomBar({ children }: { children: ReactNode }) {
  const place = useContext(BottomBarPlace);
  if (place === undefined) return children;
  return place && createPortal(children, place);
}
