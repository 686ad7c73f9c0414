import { failureSentence } from '../../core/errors/refusal';
import { useWording } from '../../core/text/wording';
import { ErrorBanner } from '../../core/ui/facts/error_banner';

function comeIntoSight(banner: HTMLElement | null): void {
  // With the focus it stays there, also when the button that was pressed has gone.
  banner?.focus({ preventScroll: true });
  banner?.scrollIntoView({ block: 'center' });
}

/** Stands on top of a page on which somebody has pressed what lies far below. */
export function FailedRequest({ failure }: { failure: unknown }) {
  const text = useWording();
  return (
    <div ref={comeIntoSight} tabIndex={-1}>
      <ErrorBanner message={text(failureSentence(failure))} />
    </div>
  );
}
