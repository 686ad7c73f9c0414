import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import styles from './application_answers.module.css';

/** What the membership form has asked. */
const formWords = vocabulary({
  occupation: ['Profession', 'Occupation'],
  employer: ['Employeur', 'Employer'],
  dependants: ['Personnes à charge', 'Dependants'],
  phone: ['Téléphone de contact', 'Contact phone'],
  notes: ['Remarques', 'Notes'],
});

/** Puts the answers into the order of the form: the backend has none. */
const unanswered = Object.fromEntries(Object.keys(formWords.options).map((name) => [name, null]));

/** What somebody has told of herself with her application: whoever decides on it reads it first. */
export function ApplicationAnswers({ of: { existing_member, enrollment_form } }: { of: EnrolmentRow }) {
  const pickLocalized = usePickLocalized();
  const answers = Object.entries({ ...unanswered, ...enrollment_form }).filter(([, answer]) => answer);
  return (
    <>
      {existing_member && (
        <p className={styles.check}>
          {pickLocalized(
            'Se déclare déjà adhérent : vérifiez le numéro',
            'Says they are already a member: check the number',
          )}
        </p>
      )}
      {answers.length > 0 && (
        <div className={styles.answers}>
          {answers.map(([key, answer]) => (
            <LabelValueLine key={key} label={formWords.label(pickLocalized, key)} value={answer} />
          ))}
        </div>
      )}
    </>
  );
}
