import { type CSSProperties, type KeyboardEvent, type MouseEvent, useRef, useState } from 'react';
import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import styles from './wound_measure.module.css';
import { type PhotoPoint, pointsNeeded } from './wound_size';

/** The ruler, the length and the width. */
const tones: readonly Tone[] = ['blue', 'red', 'orange'];

const directions: Readonly<Record<string, readonly [right: number, down: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};
/** How far a key moves a point, as a share of the width. */
const keyStep = 1 / 200;

interface WoundPhotoProps {
  address: string;
  /** What is to be marked next. */
  instruction: string;
  points: readonly PhotoPoint[];
  onChange: (points: PhotoPoint[]) => void;
}

/** The photo as wide as the page. A tap marks a place on it, and the arrow keys move a place that has the focus. */
export function WoundPhoto({ address, instruction, points, onChange }: WoundPhotoProps) {
  const pickLocalized = usePickLocalized();
  const picture = useRef<HTMLImageElement>(null);
  const [size, setSize] = useState({ width: 1, height: 1 });

  function mark({ clientX, clientY, detail }: MouseEvent) {
    if (!picture.current || points.length >= pointsNeeded) return;
    const { left, top, width, height } = picture.current.getBoundingClientRect();
    // A key has no place.
    const [x, y] = detail === 0 ? [0.5, 0.5] : [(clientX - left) / width, (clientY - top) / height];
    onChange([...points, { x: x * size.width, y: y * size.height }]);
  }

  function move(event: KeyboardEvent, moved: number) {
    const direction = directions[event.key];
    if (!direction) return;
    event.preventDefault();
    const [right, down] = direction.map((way) => way * keyStep * size.width) as [number, number];
    onChange(
      points.map((point, index) => (index === moved ? { x: point.x + right, y: point.y + down } : point)),
    );
  }

  return (
    <div className={styles.photo}>
      <button type="button" className={styles.surface} aria-label={instruction} onClick={mark}>
        <img
          ref={picture}
          src={address}
          alt=""
          onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) =>
            setSize({ width, height })
          }
        />
      </button>
      {size.width > 1 &&
        points.map(({ x, y }, index) => (
          <button
            key={index}
            type="button"
            className={styles.point}
            style={
              {
                ...toneStyle(tones[Math.floor(index / 2)] ?? 'blue'),
                left: `${(x / size.width) * 100}%`,
                top: `${(y / size.height) * 100}%`,
              } as CSSProperties
            }
            aria-label={pickLocalized(
              `Point ${index + 1} : les flèches du clavier le déplacent`,
              `Point ${index + 1}: the arrow keys move it`,
            )}
            onKeyDown={(event) => move(event, index)}
          />
        ))}
    </div>
  );
}
