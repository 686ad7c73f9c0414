import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { InWords } from '../../../core/ui/facts/in_words';
import styles from './application_answers.module.css';

/** What the membership form has asked. */
const { label: questionLabel } = vocabulary({
  occupation: ['Profession', 'Occupation'],
  employer: ['Employeur', 'Employer'],
  dependants: ['Personnes à charge', 'Dependants'],
  phone: ['Téléphone de contact', 'Contact phone'],
  notes: ['Remarques', 'Notes'],
});

/** What somebody has told of herself with her application. */
export function ApplicationAnswers({ of: { existing_member, enrollment_form } }: { of: EnrolmentRow }) {
  const pickLocalized = usePickLocalized();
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
      {enrollment_form && (
        <div className={styles.answers}>
          {Object.entries(enrollment_form).map(([key, answer]) => (
            <p key={key}>
              {`${key}\u00a0: ${answer}`}
              <InWords>{questionLabel(pickLocalized, key)}</InWords>
            </p>
          ))}
        </div>
      )}
    </>
  );
}
