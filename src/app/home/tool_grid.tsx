import type { ReactNode } from 'react';
import { goTo, push } from '../../core/navigation/page_stack';
import type { PageLocation } from '../../core/navigation/paths';
import { usePickLocalized } from '../../core/text/language';
import type { Tone } from '../../core/text/tone';
import { TileGrid } from '../../core/ui/lists/tile_grid';
import { useUnreadTotal } from '../../features/connect/messages/unread_messages';
import { isTabRoot } from '../app_tab_shell';
import { HomeToolTile } from './home_tool_tile';

export interface ToolTile {
  label: readonly [french: string, english: string];
  icon: ReactNode;
  tone: Tone;
  /** A location, or what else happens. */
  opens: PageLocation | (() => void);
  highlighted?: boolean;
  /** Shows the number of unread messages. */
  countsUnread?: boolean;
}

/** The tabs at the bottom are gone to; everything else lies on top of the home page. */
export function openTile(opens: ToolTile['opens']): void {
  if (typeof opens !== 'string') opens();
  else if (isTabRoot(opens)) goTo(opens);
  else void push(opens);
}

export const ToolGrid = ({ tiles }: { tiles: readonly ToolTile[] }) => (
  <TileGrid columns={3}>
    {tiles.map((tile) => {
      const Tile = tile.countsUnread ? UnreadTile : Tool;
      return <Tile key={tile.label[0]} tile={tile} />;
    })}
  </TileGrid>
);

function Tool({ tile, unread }: { tile: ToolTile; unread?: number }) {
  const pickLocalized = usePickLocalized();
  const { label, icon, tone, opens, highlighted } = tile;
  return (
    <HomeToolTile
      label={pickLocalized(...label)}
      icon={icon}
      tone={tone}
      highlighted={highlighted}
      unread={unread}
      onPress={() => openTile(opens)}
    />
  );
}

/** Apart from the others, so that a new message draws this tile alone. */
const UnreadTile = ({ tile }: { tile: ToolTile }) => <Tool tile={tile} unread={useUnreadTotal()} />;
