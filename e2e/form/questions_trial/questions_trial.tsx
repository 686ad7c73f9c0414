import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { Component, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import type { FormItem, Questions } from '../../../src/core/form/form_item';
import { FormTask } from '../../../src/core/form/form_task';
import { startPageStack } from '../../../src/core/navigation/page_stack';
import { PageStackView } from '../../../src/core/navigation/page_stack_view';
import { route } from '../../../src/core/navigation/route';
import { SimplePage } from '../../../src/core/ui/pages/simple_page';
import '../../../src/core/ui/theme.css';
import type { ZoneCascade } from '../../../src/core/geo/zone_cascade';
import { createPasswordStore } from '../../../src/features/access/password/password_question';
import { organisationSteps } from '../../../src/features/dossier/wizards/organisation_steps';
import { professionalSteps } from '../../../src/features/dossier/wizards/professional_steps';
import { registrationSteps } from '../../../src/features/sign_up/registration/registration_steps';
import { questionTables } from './question_tables';

/** Stands for the patient, the order or the offer from which a table is made: it has whatever is asked of it. */
const anything: unknown = new Proxy(() => anything, {
  get(_target, name) {
    if (name === Symbol.toPrimitive) return () => '';
    return name === Symbol.iterator ? () => [].values() : anything;
  },
});

/** A view of a dialog's own is left out where it can't do without what that dialog begins with. */
class IfPossible extends Component<{ children: ReactNode }> {
  override state = { hasFailed: false };
  static getDerivedStateFromError = () => ({ hasFailed: true });
  override render = () => !this.state.hasFailed && this.props.children;
}

/** Asks everything at once, also what depends on another answer; what is asked in two ways is asked in the first. */
const askedAtOnce = (items: Questions, asked = new Set<string>()): FormItem[] =>
  items.flatMap(({ when: _, ...item }): FormItem[] => {
    if (item.kind === 'section' && item.part) return [{ ...item, items: askedAtOnce(item.items) }];
    if (item.kind === 'section') return [{ ...item, items: askedAtOnce(item.items, asked) }];
    if (item.kind === 'row') return [{ ...item, items: askedAtOnce(item.items, asked) }];
    if (item.kind === 'own') return [{ ...item, view: <IfPossible>{item.view}</IfPossible> }];
    if (!('name' in item)) return [item];
    return asked.size < asked.add(item.name).size ? [item] : [];
  });

const professions = ['DOCTOR', 'NURSE', 'MIDWIFE', 'PARAMEDIC'];

/** Whole registrations, by who registers. */
const wizards = {
  ...Object.fromEntries(professions.map((kind) => [kind, professionalSteps(kind, createPasswordStore())])),
  organisation: organisationSteps('HOSPITAL', createPasswordStore()),
  patient: registrationSteps(anything as ZoneCascade, createPasswordStore()),
};

const tables = [
  ...Object.entries(questionTables).map(([place, table]) => ({
    place,
    questions: askedAtOnce(typeof table === 'function' ? table(anything, anything, anything) : table),
  })),
  ...Object.entries(wizards).map(([place, steps]) => ({
    place,
    questions: askedAtOnce(steps.flatMap(({ items }) => items)),
  })),
];

const AllQuestions = () => (
  <SimplePage title="Questions">
    {tables.map(({ place, questions }) => (
      <section key={place} aria-label={place}>
        <FormTask name={place} about={null} questions={questions} submitLabel={place} save={async () => {}} />
      </section>
    ))}
  </SimplePage>
);

startPageStack(
  { routes: [route('/', () => <AllQuestions />)], redirect: () => null, unknownPage: () => null },
  () => '/',
);
createRoot(document.getElementById('root') ?? document.body).render(
  <QueryClientProvider client={new QueryClient()}>
    <PageStackView loading={null} boundary={(page) => page} />
  </QueryClientProvider>,
);
