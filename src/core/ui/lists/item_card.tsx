import type { ReactNode } from 'react';
import { WhatAbout } from '../buttons/what_about';
import { Card } from './card';
import { ListRow, type ListRowProps } from './list_row';

interface ItemCardProps extends ListRowProps {
  title: string;
  /** Somebody has to act on it now. */
  alarming?: boolean;
  /** Facts about it, and what can be done; its buttons say aloud what they are about. */
  children?: ReactNode;
}

/** One of many things of a kind, each with its own buttons. In `CardColumns` it is an item of a list. */
export const ItemCard = ({ alarming, children, ...heading }: ItemCardProps) => (
  <Card alarming={alarming}>
    <ListRow {...heading} isHeading />
    <WhatAbout value={heading.title}>{children}</WhatAbout>
  </Card>
);
