import { useEffect, useRef } from 'react';
import { usePickLocalized } from '../../../core/text/language';
import { DangerNote } from '../../measurements/readings/danger_note';
import { savedReading } from '../../measurements/readings/evaluations';

/** Comes into sight as soon as somebody under treatment says that she shivers, and stands there for a day. */
export function FeverNote() {
  const pickLocalized = usePickLocalized();
  const note = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // What it answers in newer browsers would be taken for the end of this effect.
    void note.current?.scrollIntoView({ block: 'nearest' });
  }, []);
  return (
    <div ref={note} role="alert">
      <DangerNote text={savedReading.label(pickLocalized, 'FEVER_IN_TREATMENT')} />
    </div>
  );
}
