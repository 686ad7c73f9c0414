import IcOutlineEdit from '~icons/ic/outline-edit';
import IcOutlineEvent from '~icons/ic/outline-event';
import IcOutlineMedication from '~icons/ic/outline-medication';
import IcRoundAdd from '~icons/ic/round-add';
import type { TreatmentPlanRow, TreatmentSessionRow } from '../../../../contract/oncology/record';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { earlierDate } from './moved_session';
import {
  factLine,
  oncologyDateText,
  treatmentModalityLabel,
  treatmentPlanStatusLabel,
  treatmentSessionStatusLabel,
} from './treatment_words';

interface PlanEditing {
  onAddPlan: () => void;
  onEditPlan: (plan: TreatmentPlanRow) => void;
  onAddSession: (plan: TreatmentPlanRow) => void;
  onEditSession: (plan: TreatmentPlanRow, session: TreatmentSessionRow) => void;
}

interface TreatmentPlansSectionProps {
  plans: readonly TreatmentPlanRow[];
  /** For whoever may write; the patient reads. */
  editing?: PlanEditing;
}

/** What the care team has decided, and when the patient is expected. */
export function TreatmentPlansSection({ plans, editing }: TreatmentPlansSectionProps) {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard
      icon={<IcOutlineMedication />}
      title={pickLocalized('Plans de traitement', 'Treatment plans')}
    >
      {plans.length === 0 && (
        <p>
          {pickLocalized(
            'Aucun plan de traitement enregistré par votre médecin.',
            'No treatment plan recorded by your doctor.',
          )}
        </p>
      )}
      {plans.map((plan) => (
        <Plan key={plan.id} plan={plan} editing={editing} />
      ))}
      {editing && (
        <TextButton
          icon={<IcRoundAdd />}
          label={pickLocalized('Nouveau plan de traitement', 'New treatment plan')}
          onPress={editing.onAddPlan}
        />
      )}
    </SectionCard>
  );
}

function Plan({ plan, editing }: { plan: TreatmentPlanRow; editing?: PlanEditing }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const [start, end] = [plan.start_on, plan.end_on].map((day) => oncologyDateText(format.date, day));
  const rowOf = (session: TreatmentSessionRow) => (
    <ListRow
      key={session.id}
      leading={<IcOutlineEvent />}
      title={oncologyDateText(format.moment, session.scheduled_at)}
      subtitle={factLine(
        treatmentSessionStatusLabel(pickLocalized, session.status),
        session.place,
        session.notes,
      )}
      trailing={
        session.status === 'SCHEDULED' &&
        earlierDate(session.notes) && (
          <StatusChip label={pickLocalized('Nouvelle date', 'New date')} tone="orange" />
        )
      }
      onPress={editing && (() => editing.onEditSession(plan, session))}
    />
  );
  return (
    <>
      <ListRow
        title={plan.title}
        subtitle={factLine(
          treatmentModalityLabel(pickLocalized, plan.modality),
          treatmentPlanStatusLabel(pickLocalized, plan.status),
          start && `${pickLocalized('début', 'start')} ${start}`,
          end && `${pickLocalized('fin', 'end')} ${end}`,
          plan.author,
        )}
        action={
          editing && (
            <IconButton
              label={pickLocalized(`Modifier : ${plan.title}`, `Edit: ${plan.title}`)}
              icon={<IcOutlineEdit />}
              onPress={() => editing.onEditPlan(plan)}
            />
          )
        }
      />
      {plan.description && <p>{plan.description}</p>}
      {plan.sessions?.map(rowOf)}
      {editing && (
        <WhatAbout value={plan.title}>
          <TextButton
            icon={<IcRoundAdd />}
            label={pickLocalized('Ajouter une séance', 'Add a session')}
            onPress={() => editing.onAddSession(plan)}
          />
        </WhatAbout>
      )}
      <hr />
    </>
  );
}
