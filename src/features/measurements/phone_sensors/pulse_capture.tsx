import { type CSSProperties, useEffect, useEffectEvent, useRef, useState } from 'react';
import IcRoundFavorite from '~icons/ic/round-favorite';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { openLitCamera } from '../../../core/platform/camera';
import { type FrameBrightness, watchBrightness } from '../../../core/platform/frame_brightness';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Spinner } from '../../../core/ui/pages/spinner';
import { darkest, mostUneven, pulseCurve, pulseSeconds } from './camera_pulse';
import styles from './camera_pulse.module.css';
import { SignalCurveView } from './signal_curve_view';
import { useMeasuringTime } from './use_measuring_time';

/** Small pictures are enough for how bright they are. */
const pictureWidth = 320;
/** So much of the curve is drawn while it is being measured. */
const shown = 5_000;

interface PulseCaptureProps {
  onEnd: (frames: FrameBrightness[]) => void;
  onFailure: (failure: unknown) => void;
  onInterrupted: () => void;
  onCancel: () => void;
}

/** Looks at the finger with the light on. Camera and light go out with this view, also while they are starting. */
export function PulseCapture({ onEnd, onFailure, onInterrupted, onCancel }: PulseCaptureProps) {
  const pickLocalized = usePickLocalized();
  const frames = useRef<FrameBrightness[]>([]);
  const [startedAt, setStartedAt] = useState<number | null>(null);
  const fail = useEffectEvent(onFailure);

  useEffect(() => {
    const leaving = new AbortController();
    async function startCameraPulse() {
      const { stream, setTorch } = await openLitCamera(leaving.signal, pictureWidth);
      await watchBrightness(stream, leaving.signal, (frame) => frames.current.push(frame));
      // Some phones put the light out again when the first picture comes.
      await setTorch(true);
      leaving.signal.throwIfAborted();
      frames.current = [];
      setStartedAt(performance.now());
    }
    startCameraPulse().catch((failure) => {
      if (leaving.signal.aborted) return;
      leaving.abort();
      fail(failure);
    });
    return () => leaving.abort();
  }, []);

  const elapsed = useMeasuringTime({
    startedAt,
    seconds: pulseSeconds,
    every: 500,
    onEnd: () => onEnd(frames.current),
    onInterrupted,
  });
  const latest = frames.current.at(-1);
  const recent = frames.current.filter(({ time }) => time > (latest?.time ?? 0) - shown);
  const curve = recent.length > 30 ? pulseCurve(recent.map(({ time, mean }) => ({ time, value: mean }))) : [];

  return (
    <div className={styles.capture} style={toneStyle('red')}>
      {startedAt == null ? (
        <Spinner label={pickLocalized('La caméra démarre…', 'The camera is starting…')} />
      ) : (
        <>
          <div className={styles.ring} style={{ '--done': elapsed / pulseSeconds } as CSSProperties}>
            <IcRoundFavorite aria-hidden="true" />
          </div>
          <p role="timer">
            {Math.floor(elapsed)} / {pulseSeconds} s
          </p>
          <PictureHint latest={latest} />
          <SignalCurveView signal={curve} />
        </>
      )}
      <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={onCancel} />
    </div>
  );
}

function PictureHint({ latest }: { latest: FrameBrightness | undefined }) {
  const pickLocalized = usePickLocalized();
  if (!latest || (latest.mean >= darkest && latest.spread <= mostUneven)) return null;
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
      {latest.mean < darkest
        ? pickLocalized(
            "Image trop sombre : vérifiez que le flash est allumé et que le doigt couvre bien l'objectif.",
            'Image too dark: check that the flash is on and the finger covers the lens.',
          )
        : pickLocalized(
            "Le doigt ne couvre pas tout l'objectif : posez-le bien dessus.",
            'The finger does not cover the whole lens: lay it right on top.',
          )}
    </InfoNote>
  );
}
