import { type ComponentProps, useState } from 'react';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { CoverageErrorNotice, isMissingRight } from './insurer_code';

/** What a coverage organisation reads; an insurer who hasn't confirmed her sign-in is led to where she does. */
export function CoverageContent<Data>(props: Omit<ComponentProps<typeof AsyncContent<Data>>, 'failure'>) {
  const { error } = props.of;
  // A new attempt forgets the failure, whose words stay until it has ended.
  const [failure, setFailure] = useState(error);
  if (error !== null && error !== failure) setFailure(error);
  const isRefused = isMissingRight(failure) && (error !== null || props.of.data === undefined);
  return isRefused ? <CoverageErrorNotice failure={failure} /> : <AsyncContent {...props} />;
}
