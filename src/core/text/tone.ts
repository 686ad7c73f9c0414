import type { CSSProperties } from 'react';

/** The colours that tell things apart: kinds of account, tools, notices. Their values stand in theme.css. */
export type Tone =
  | 'blue'
  | 'navy'
  | 'royal'
  | 'ink'
  | 'sky'
  | 'ocean'
  | 'teal'
  | 'green'
  | 'emerald'
  | 'amber'
  | 'orange'
  | 'vermilion'
  | 'brick'
  | 'red'
  | 'rose'
  | 'pink'
  | 'magenta'
  | 'purple'
  | 'violet'
  | 'brown'
  | 'grey';

/**
 * Gives a component its tone: its styles then use `var(--tone)` for icons and texts and `var(--tone-fill)` for
 * surfaces with white on them.
 */
export const toneStyle = (tone: Tone): CSSProperties =>
  ({ '--tone': `var(--tone-${tone})`, '--tone-fill': `var(--fill-${tone})` }) as CSSProperties;
