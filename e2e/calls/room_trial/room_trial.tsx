import { type ComponentProps, useEffect, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { pushView, startPageStack } from '../../../src/core/navigation/page_stack';
import { PageStackView } from '../../../src/core/navigation/page_stack_view';
import { route } from '../../../src/core/navigation/route';
import { SnackHost } from '../../../src/core/navigation/snack';
import { SimplePage } from '../../../src/core/ui/pages/simple_page';
import { CallRoomPanel } from '../../../src/features/calls/room/call_room_panel';
import { RemotePictures } from '../../../src/features/calls/room/remote_pictures';
import '../../../src/core/ui/theme.css';

type Shown = Partial<ComponentProps<typeof CallRoomPanel>> & { pictures?: number };

/** A picture of one colour, as somebody's camera would send it. */
function testTrack(index: number) {
  const canvas = document.createElement('canvas');
  const paint = canvas.getContext('2d');
  const stream = canvas.captureStream(10);
  setInterval(() => {
    if (!paint) return;
    paint.fillStyle = `hsl(${index * 40} 70% 45%)`;
    paint.fillRect(0, 0, canvas.width, canvas.height);
  }, 100);
  return {
    attach: (element: HTMLMediaElement) => Object.assign(element, { srcObject: stream }),
    detach: (element: HTMLMediaElement) => Object.assign(element, { srcObject: null }),
  };
}

/** A page that has joined a call, with what it has heard from the room. */
function Host() {
  const [shown, setShown] = useState<Shown | null>(null);
  const [said, setSaid] = useState<string[]>([]);
  useEffect(() => {
    Object.assign(window, { show: setShown });
  }, []);
  const say = (text: string) => setSaid((before) => [...before, text]);
  if (shown?.pictures) {
    return <RemotePictures tracks={Array.from({ length: shown.pictures }, (_, index) => testTrack(index))} />;
  }
  const { serverUrl, accessToken, audioOnly = false } = shown ?? {};
  const panel = serverUrl && accessToken && (
    <CallRoomPanel
      {...shown}
      serverUrl={serverUrl}
      accessToken={accessToken}
      audioOnly={audioOnly}
      onMicrophoneChange={(isOn) => say(isOn ? 'micro ouvert' : 'micro fermé')}
      onHangUp={() => {
        say('raccroché');
        setShown(null);
      }}
    />
  );
  if (panel && shown?.standalone) return panel;
  return (
    <SimplePage title="Téléconsultation">
      {panel}
      <p data-testid="said">{said.join(', ')}</p>
    </SimplePage>
  );
}

startPageStack(
  { routes: [route('/', () => <Host />)], redirect: () => null, unknownPage: () => null },
  () => '/',
);
createRoot(document.getElementById('root') ?? document.body).render(
  <>
    <PageStackView loading={null} boundary={(page) => page} />
    <SnackHost />
  </>,
);
Object.assign(window, {
  coverPage: () => void pushView(<SimplePage title="Rapport">Autre page</SimplePage>),
});
