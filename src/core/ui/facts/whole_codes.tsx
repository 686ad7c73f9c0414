import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import { Unbroken } from './unbroken';

/** Words with a digit and a hyphen: "2027-01-31", "TVP-08486570". */
const codes = /((?<!\S)(?=\S*-)(?=\S*\d)\S+)/;

const inOnePiece = (text: string): ReactNode =>
  text
    .split(codes)
    .map((part, index) => (index % 2 === 0 ? part : <Unbroken key={`${index} ${part}`}>{part}</Unbroken>));

/**
 * Keeps dates and codes in one piece, which a browser would otherwise continue on the next line after any hyphen; also
 * in a text that stands beside other elements.
 */
export function WholeCodes({ children }: { children: ReactNode }): ReactNode {
  if (typeof children === 'string') return inOnePiece(children);
  if (!isValidElement<{ children?: ReactNode }>(children) || children.type !== Fragment) return children;
  return Children.map(children.props.children, (each) =>
    typeof each === 'string' ? inOnePiece(each) : each,
  );
}
