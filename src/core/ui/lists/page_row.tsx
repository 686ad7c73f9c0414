import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { mayOpen, push } from '../../navigation/page_stack';
import type { PageLocation } from '../../navigation/paths';
import { useWording, type Wording } from '../../text/wording';
import { ListRow, type ListRowProps } from './list_row';

/** Until her identity has been checked, a patient has her record and little else. */
export const opensOnceVerified: Wording = [
  "Cette page s'ouvre dès que votre identité est vérifiée.",
  'This page opens as soon as your identity is verified.',
];

interface PageRowProps extends Pick<ListRowProps, 'leading' | 'tone' | 'title' | 'subtitle'> {
  to: PageLocation;
}

/** Leads to a page, or says why that one is still closed: its owner would be taken somewhere else without a word. */
export function PageRow({ to, ...row }: PageRowProps) {
  const text = useWording();
  return mayOpen(to) ? (
    <ListRow {...row} trailing={<IcRoundChevronRight aria-hidden="true" />} onPress={() => push(to)} />
  ) : (
    <ListRow {...row} subtitle={text(opensOnceVerified)} />
  );
}
