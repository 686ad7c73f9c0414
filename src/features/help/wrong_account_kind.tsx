import { accountKindLabel } from '../../core/account/account_kinds';
import { usePickLocalized } from '../../core/text/language';
import { Card } from '../../core/ui/lists/card';
import { Expandable } from '../../core/ui/lists/expandable';
import { SupportContacts } from './support_contacts';

/** The way on for somebody who chose the wrong kind of account: no form leads out of it, and its address is taken. */
export function WrongAccountKind({ accountKind }: { accountKind: string }) {
  const pickLocalized = usePickLocalized();
  const kind = accountKindLabel(pickLocalized, accountKind);
  return (
    <Card>
      <Expandable title={pickLocalized('Mauvais type de compte ?', 'Wrong kind of account?')} holdsRows>
        <p>
          {pickLocalized(
            `Ce compte est du type « ${kind} », et un type ne change pas. Déconnectez-vous, puis inscrivez-vous avec une autre adresse e-mail. Si vous n'en avez pas d'autre, demandez au support de libérer celle-ci.`,
            `This account is of the kind "${kind}", and a kind never changes. Sign out, then sign up with another email address. If you have no other one, ask support to free this one.`,
          )}
        </p>
        <SupportContacts />
      </Expandable>
    </Card>
  );
}
