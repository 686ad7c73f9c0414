import { createRoot } from 'react-dom/client';
import { AuthRepository } from '../../../src/core/account/auth_repository';
import { startPageStack } from '../../../src/core/navigation/page_stack';
import { PageStackView } from '../../../src/core/navigation/page_stack_view';
import { route } from '../../../src/core/navigation/route';
import { SnackHost } from '../../../src/core/navigation/snack';
import { SimplePage } from '../../../src/core/ui/pages/simple_page';
import { AiHelpButton } from '../../../src/features/assistant/ai_help_button';
import '../../../src/core/ui/theme.css';

const asked = new URLSearchParams(location.search);
const given = (name: string): string => asked.get(name) ?? '';

/** A page that has its data explained, as those of results and prescriptions do. */
const Results = () => (
  <SimplePage title="Analyses">
    <AiHelpButton
      task="NURSING_HANDOFF"
      patientId={given('patient')}
      buildInput={() => given('results')}
      label="Expliquer mes résultats"
    />
  </SimplePage>
);

await AuthRepository.signInWithPassword(given('email'), given('password'));
startPageStack(
  { routes: [route('/', () => <Results />)], redirect: () => null, unknownPage: () => null },
  () => '/',
);
createRoot(document.getElementById('root') ?? document.body).render(
  <>
    <PageStackView loading={null} boundary={(page) => page} />
    <SnackHost />
  </>,
);
