import { useEffect, useRef } from 'react';
import { DangerNote } from './danger_note';

/** Comes into sight as soon as somebody says something grave: she has to send nothing first. */
export function SuddenDangerNote({ text }: { text: string }) {
  const note = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // What it answers in newer browsers would be taken for the end of this effect.
    void note.current?.scrollIntoView({ block: 'nearest' });
  }, []);
  return (
    <div ref={note} role="alert">
      <DangerNote text={text} />
    </div>
  );
}
