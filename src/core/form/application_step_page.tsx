import { type ReactNode, useMemo } from 'react';
import { useWording, type Wording } from '../text/wording';
import { FormMapProvider } from './form_field';
import type { FormItem } from './form_item';
import { FormItems } from './form_items';
import type { FormMap } from './form_map';
import { WizardPage } from './wizard_page';

export interface FormStep {
  title: Wording;
  items: readonly FormItem[];
}

interface ApplicationStepPageProps {
  title: string;
  /** What the host of the wizard has to say and to offer, above the title. */
  header: ReactNode;
  form: FormMap;
  steps: readonly FormStep[];
  /** Counted from 0. */
  current: number;
  /** Why the person can't go on. */
  errorText: string | null;
  busy: boolean;
  nextLabel: string;
  onNext: () => void;
  onBack?: () => void;
}

/** One step of an application, in the frame that all registrations share. */
export function ApplicationStepPage(props: ApplicationStepPageProps) {
  const { form, steps, current, errorText, ...page } = props;
  const text = useWording();
  const error = useMemo(() => (errorText === null ? null : { messageIn: () => errorText }), [errorText]);
  return (
    <WizardPage {...page} stepTitles={steps.map(({ title }) => text(title))} step={current} error={error}>
      <FormMapProvider form={form}>
        <FormItems items={steps[current]?.items ?? []} />
      </FormMapProvider>
    </WizardPage>
  );
}
