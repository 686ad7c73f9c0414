import { encodeQR } from 'qr';
import { useMemo } from 'react';
import styles from './qr_code.module.css';

/** Readers need this much white around a code. A screen can't be torn, so that few but large squares serve them best. */
const border = 4;

interface QrCodeProps {
  text: string;
  /** What the code holds, for those who can't see it. */
  label: string;
  size: number;
}

/** A code for somebody else's camera. It stays dark on white in the dark theme: not every reader knows the opposite. */
export function QrCode({ text, label, size }: QrCodeProps) {
  const { path, width } = useMemo(() => {
    const rows = encodeQR(text, 'raw', { border, ecc: 'low' });
    const squares = rows.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')));
    return { path: squares.join(''), width: rows.length };
  }, [text]);
  return (
    <svg
      className={styles.code}
      width={size}
      viewBox={`0 0 ${width} ${width}`}
      shapeRendering="crispEdges"
      role="img"
      aria-label={label}
    >
      <path d={path} />
    </svg>
  );
}
