import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { pushView, startPageStack } from '../../../src/core/navigation/page_stack';
import { PageStackView } from '../../../src/core/navigation/page_stack_view';
import { route } from '../../../src/core/navigation/route';
import { TextButton } from '../../../src/core/ui/buttons/text_button';
import { DialogFrame } from '../../../src/core/ui/dialogs/dialog_frame';
import { openQrScanner } from '../../../src/core/ui/pages/open_qr_scanner';
import { SimplePage } from '../../../src/core/ui/pages/simple_page';
import '../../../src/core/ui/theme.css';

/** A page that asks for a code, as those of pharmacies and laboratories do. */
function Desk() {
  const [answers, setAnswers] = useState<string[]>([]);
  const scan = async () => {
    const text = await openQrScanner('Lire un code');
    setAnswers((before) => [...before, text ?? 'rien']);
  };
  return (
    <SimplePage title="Guichet">
      <TextButton label="Scanner" onPress={scan} />
      <ol>
        {answers.map((answer, index) => (
          <li key={index}>{answer}</li>
        ))}
      </ol>
    </SimplePage>
  );
}

startPageStack(
  { routes: [route('/', () => <Desk />)], redirect: () => null, unknownPage: () => null },
  () => '/',
);
createRoot(document.getElementById('root') ?? document.body).render(
  <PageStackView loading={null} boundary={(page) => page} />,
);
Object.assign(window, {
  coverPage() {
    void pushView(<DialogFrame title="Autre page" />);
  },
});
