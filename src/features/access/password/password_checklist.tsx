import IcOutlineCircle from '~icons/ic/outline-circle';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import { shortestPassword } from '../../../../contract/access/new_password';
import { usePickLocalized } from '../../../core/text/language';
import styles from './password_checklist.module.css';
import { PasswordRules } from './password_rules';

/** Which of the rules a new password meets so far. */
export function PasswordRuleRows({ password }: { password: string }) {
  const pickLocalized = usePickLocalized();
  const rules = new PasswordRules(password);
  const rows = [
    {
      text: pickLocalized(`${shortestPassword} caractères`, `${shortestPassword} characters`),
      isMet: rules.hasLength,
    },
    { text: pickLocalized('1 lettre', '1 letter'), isMet: rules.hasLetter },
    { text: pickLocalized('1 chiffre', '1 digit'), isMet: rules.hasDigit },
  ];
  return (
    <ul className={styles.rules}>
      {rows.map(({ text, isMet }) => (
        <li key={text} className={styles.rule} data-met={isMet}>
          {isMet ? (
            <IcRoundCheckCircle aria-hidden={false} role="img" aria-label={pickLocalized('Fait', 'Done')} />
          ) : (
            <IcOutlineCircle aria-hidden={false} role="img" aria-label={pickLocalized('Manque', 'Missing')} />
          )}
          {text}
        </li>
      ))}
    </ul>
  );
}

/** The same with a word on what it is about. */
export function PasswordChecklist({ password }: { password: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.box}>
      <p className={styles.title}>
        {pickLocalized('Votre mot de passe doit contenir au moins :', 'Your password must contain at least:')}
      </p>
      <PasswordRuleRows password={password} />
    </div>
  );
}
