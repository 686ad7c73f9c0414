import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { insurerMembershipsProvider } from '../insurer/insurer_plans';
import styles from './application_answers.module.css';
import { othersWithNumberOf } from './enrolments';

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

interface ApplicationAnswersProps {
  of: EnrolmentRow;
  organisationId: string;
}

/** What somebody has told of herself with her application: whoever decides on it reads it first. */
export function ApplicationAnswers({ of: enrolment, organisationId }: ApplicationAnswersProps) {
  const { existing_member, enrollment_form } = enrolment;
  const pickLocalized = usePickLocalized();
  const all = useQuery({ ...insurerMembershipsProvider(organisationId), refetchOnMount: false }).data ?? [];
  const others = othersWithNumberOf(enrolment, all);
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
      {others.length > 0 && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="red">
          {pickLocalized('Ce numéro est aussi celui de\u00a0: ', 'This number is also that of: ') +
            others.map(({ patient_name }) => patient_name ?? '—').join(', ')}
        </InfoNote>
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
