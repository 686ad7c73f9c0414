import IcOutlineInfo from '~icons/ic/outline-info';
import { useWording, type Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';

/** Says what a phone can't do, before anybody relies on it. */
export function PhoneMeasureNotice({ notice }: { notice: Wording }) {
  const text = useWording();
  return (
    <InfoNote icon={<IcOutlineInfo />} tone="orange">
      {text(notice)}
    </InfoNote>
  );
}
