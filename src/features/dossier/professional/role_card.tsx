import { accountKindLabel } from '../../../core/account/account_kinds';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { roleBadgeStyle } from './role_badge_style';
import styles from './role_card.module.css';

type Tagline = readonly [french: string, english: string];

const rescue: Tagline = ['Intervenir · Transporter · Sauver', 'Respond · Transport · Save'];

const taglines = new Map<string, Tagline>([
  ['DOCTOR', ['Diagnostiquer · Soigner · Suivre', 'Diagnose · Treat · Follow up']],
  ['NURSE', ['Assister · Suivre · Protéger', 'Assist · Follow up · Protect']],
  ['MIDWIFE', ['Accompagner · Protéger · Sauver', 'Support · Protect · Save']],
  ['HOSPITAL', ['Soigner · Gérer · Coordonner', 'Treat · Manage · Coordinate']],
  ['PHARMACY', ['Fournir · Conseiller · Sécuriser', 'Supply · Advise · Secure']],
  ['LABORATORY', ['Analyser · Valider · Transmettre', 'Analyse · Validate · Share']],
  ['AMBULANCE', rescue],
  ['PARAMEDIC', rescue],
  ['INSURANCE', ['Protéger · Rembourser · Accompagner', 'Protect · Reimburse · Support']],
]);

/** Greets professionals and organisations with what they are there for. */
export function RoleCard({ kind }: { kind: string }) {
  const pickLocalized = usePickLocalized();
  const { tone, icon } = roleBadgeStyle(kind);
  const tagline = taglines.get(kind);
  return (
    <div className={styles.card} style={toneStyle(tone)}>
      <span className={styles.icon} aria-hidden="true">
        {icon}
      </span>
      <div className={styles.texts}>
        <p className={styles.name}>{accountKindLabel(pickLocalized, kind)}</p>
        {tagline && <p className={styles.tagline}>{pickLocalized(...tagline)}</p>}
      </div>
    </div>
  );
}
