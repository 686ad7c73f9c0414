import { type ComponentProps, useState } from 'react';
import { toAppError } from '../../core/errors/app_error';
import { refusalText } from '../../core/errors/refusal';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { AsyncContent } from '../../core/ui/pages/async_content';

/** The database's own code for a missing right may stand in any part of its answer. */
export const isMissingRight = (failure: unknown): boolean =>
  /42501|FORBIDDEN/.test(`${refusalText(failure)} ${JSON.stringify(failure)}`);

/** What a coverage organisation reads; it is told when its account lacks the second factor that insurers need. */
export function CoverageContent<Data>(props: Omit<ComponentProps<typeof AsyncContent<Data>>, 'failure'>) {
  const language = useLanguage();
  const pickLocalized = usePickLocalized();
  const { error } = props.of;
  // A new attempt forgets the failure, whose words stay until it has ended.
  const [failure, setFailure] = useState(error);
  if (error !== null && error !== failure) setFailure(error);
  const secondFactor = pickLocalized(
    'Assurances et mutuelles : la double authentification doit être activée (Profil › Sécurité du compte).',
    'Insurers and mutuals: two-factor authentication must be turned on (Profile › Account security).',
  );
  const words = isMissingRight(failure)
    ? `${toAppError(failure).messageIn(language)}\n${secondFactor}`
    : undefined;
  return <AsyncContent {...props} failure={words} />;
}
