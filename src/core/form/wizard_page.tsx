import { type ReactNode, useEffect, useRef } from 'react';
import IcRoundChevronLeft from '~icons/ic/round-chevron-left';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { AppError } from '../errors/app_error';
import { useLateHeading } from '../navigation/page_focus';
import { useLanguage, usePickLocalized } from '../text/language';
import { BrandHeader } from '../ui/brand/brand_header';
import { PrimaryButton } from '../ui/buttons/primary_button';
import { TextButton } from '../ui/buttons/text_button';
import { ErrorBanner } from '../ui/facts/error_banner';
import { InfoNote } from '../ui/facts/info_note';
import { Form } from '../ui/fields/form';
import { StepIndicator } from '../ui/pages/step_indicator';
import styles from './wizard_page.module.css';

interface WizardPageProps {
  title: string;
  /** What the host of the wizard has to say and to offer, above the title. */
  header?: ReactNode;
  intro?: ReactNode;
  stepTitles: readonly string[];
  /** Counted from 0. */
  step: number;
  /** Why the last attempt to finish has failed. */
  error: Pick<AppError, 'messageIn'> | null;
  busy: boolean;
  nextLabel: string;
  /** Something on this step has to be agreed to first. */
  isNextOff?: boolean;
  onNext: () => void;
  /** Without it there is nowhere to go back to. */
  onBack?: () => void;
  /** The fields of the step. */
  children: ReactNode;
}

/** The frame of every registration: one step at a time. */
export function WizardPage({
  title,
  header,
  intro,
  stepTitles,
  step,
  error,
  busy,
  ...rest
}: WizardPageProps) {
  const { nextLabel, isNextOff, onNext, onBack, children } = rest;
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const page = useRef<HTMLElement>(null);
  const heading = useRef<HTMLHeadingElement>(null);
  const titleRef = useLateHeading();
  const shownStep = useRef(step);

  useEffect(() => {
    if (shownStep.current === step) return;
    shownStep.current = step;
    page.current?.scrollTo(0, 0);
    heading.current?.focus({ preventScroll: true });
  }, [step]);

  useEffect(() => {
    if (error) page.current?.scrollTo(0, 0);
  }, [error]);

  return (
    <main ref={page} className={styles.page}>
      <div className={styles.content}>
        <div className={styles.top}>
          {onBack && (
            <TextButton
              label={pickLocalized('Retour', 'Back')}
              icon={<IcRoundChevronLeft />}
              disabled={busy}
              onPress={onBack}
            />
          )}
          <BrandHeader tagline={false} />
        </div>
        {header}
        <h1 ref={titleRef} className={styles.title} tabIndex={-1}>
          {title}
        </h1>
        {intro}
        <h2 ref={heading} className={styles.step} tabIndex={-1}>
          <StepIndicator titles={stepTitles} current={step} />
        </h2>
        {error && <ErrorBanner message={error.messageIn(language)} />}
        <Form leadsOn onSubmit={onNext}>
          <div key={step} className={styles.fields}>
            {children}
          </div>
          <PrimaryButton type="submit" label={nextLabel} busy={busy} disabled={isNextOff} />
        </Form>
        <InfoNote icon={<IcRoundVerifiedUser />} tone="blue">
          {pickLocalized(
            'Vos données sont protégées et restent confidentielles.',
            'Your data is protected and kept confidential.',
          )}
        </InfoNote>
      </div>
    </main>
  );
}
