import { createRoot } from 'react-dom/client';
import { startPageStack } from '../../../src/core/navigation/page_stack';
import { PageStackView } from '../../../src/core/navigation/page_stack_view';
import { route } from '../../../src/core/navigation/route';
import { SnackHost } from '../../../src/core/navigation/snack';
import { TextButton } from '../../../src/core/ui/buttons/text_button';
import { handOutFile } from '../../../src/core/ui/dialogs/hand_out_file';
import { SimplePage } from '../../../src/core/ui/pages/simple_page';
import '../../../src/core/ui/theme.css';

/** A page that gives out a document, as those of records and reports do. */
const Desk = () => (
  <SimplePage title="Fiche">
    <TextButton label="PDF" onPress={() => handOutFile('fiche.pdf', 'application/pdf', '%PDF-1.4')} />
  </SimplePage>
);

startPageStack(
  { routes: [route('/', () => <Desk />)], redirect: () => null, unknownPage: () => null },
  () => '/',
);
createRoot(document.getElementById('root') ?? document.body).render(
  <>
    <PageStackView loading={null} boundary={(page) => page} />
    <SnackHost />
  </>,
);
