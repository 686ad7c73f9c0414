import IcRoundEventBusy from '~icons/ic/round-event-busy';
import {
  isTraining,
  renewalGrace,
  type StaffDeclarationFields,
  type StaffStatus,
} from '../../../../contract/facility/staff';
import { useToday } from '../../../core/state/today';
import { dayFrom, formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';

interface PeriodNoteProps {
  of: Pick<StaffDeclarationFields, 'category' | 'ends_on'> & { status: StaffStatus };
  /** Whoever reads it can renew it; she herself has to ask for that. */
  canRenew: boolean;
}

/** That the days of an engagement have passed, what that closes, and who can change it. */
export function PeriodNote({ of: { status, category, ends_on }, canRenew }: PeriodNoteProps) {
  const pickLocalized = usePickLocalized();
  const today = useToday();
  if (status !== 'APPROVED' || ends_on == null || ends_on >= formatIsoDate(today)) return null;
  const isClosed = ends_on < formatIsoDate(dayFrom(today, -renewalGrace));
  const access = isClosed
    ? pickLocalized("L'accès au service est fermé.", 'Access to the department is closed.')
    : pickLocalized(
        "L'accès au service se ferme dans les jours qui viennent.",
        'Access to the department closes in the next few days.',
      );
  return (
    <InfoNote icon={<IcRoundEventBusy />} tone={isClosed ? 'red' : 'orange'}>
      {[
        pickLocalized('Cette période est terminée.', 'This period is over.'),
        // Learners have none.
        !isTraining(category, null) && access,
        canRenew
          ? pickLocalized(
              'Renouvelez-la avec « Mouvement », ou enregistrez le départ.',
              'Renew it with “Movement”, or record the departure.',
            )
          : pickLocalized("Demandez à l'établissement de la renouveler.", 'Ask the facility to renew it.'),
      ]
        .filter(Boolean)
        .join(' ')}
    </InfoNote>
  );
}
