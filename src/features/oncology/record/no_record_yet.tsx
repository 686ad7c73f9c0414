import { usePickLocalized } from '../../../core/text/language';

/** For an account that has no record of its own. */
export function NoRecordYet() {
  const pickLocalized = usePickLocalized();
  return <p>{pickLocalized("Votre dossier n'est pas encore ouvert.", 'Your record is not open yet.')}</p>;
}
