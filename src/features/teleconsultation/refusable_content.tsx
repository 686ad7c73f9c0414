import type { ComponentProps } from 'react';
import { toAppError } from '../../core/errors/app_error';
import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { useWording } from '../../core/text/wording';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { AsyncContent } from '../../core/ui/pages/async_content';

export const isRefused = (failure: unknown): boolean =>
  failure !== null && toAppError(failure).kind === 'forbidden';

/** As `AsyncContent`, for what isn't everybody's to read: asking again wouldn't change a refusal. */
export function RefusableContent<Data>(props: ComponentProps<typeof AsyncContent<Data>>) {
  const text = useWording();
  const { error } = props.of;
  if (isRefused(error)) return <ErrorBanner message={text(consultationErrorMessage(error))} />;
  return <AsyncContent {...props} />;
}
