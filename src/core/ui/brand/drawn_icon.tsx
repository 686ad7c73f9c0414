import type { SVGProps } from 'react';

/** What the build makes of an icon: its shapes, each the text of a path. What it means is written beside it. */
export const drawnIcon =
  (...shapes: string[]) =>
  (props: SVGProps<SVGSVGElement>) => (
    <svg viewBox="0 0 24 24" width="1.2em" height="1.2em" fill="currentColor" aria-hidden="true" {...props}>
      {shapes.map((shape) => (
        <path key={shape} d={shape} />
      ))}
    </svg>
  );
