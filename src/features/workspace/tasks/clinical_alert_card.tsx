import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundWarning from '~icons/ic/round-warning';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { acknowledgeAlert } from './acknowledge_alert';
import { alertTone, isGrave, requestNamedIn } from './clinical_alerts';
import { OpenRecordButton } from './open_record_button';

const kinds = vocabulary<ClinicalAlertRow['kind']>(
  {
    MEASUREMENT: ['Mesure', 'Measurement'],
    ADHERENCE: ['Traitement', 'Treatment'],
    CRITICAL_RESULT: ['Résultat critique', 'Critical result'],
    CLINICAL_RULE: ['Règle clinique', 'Clinical rule'],
  },
  'CLINICAL_RULE',
);

interface ClinicalAlertCardProps {
  alert: ClinicalAlertRow;
  /** The patient's own page needs no way to it. */
  onHerPage?: boolean;
}

/** Something that a professional should know of a patient, until somebody has said that she does. */
export function ClinicalAlertCard({ alert, onHerPage }: ClinicalAlertCardProps) {
  const { kind, patient, patient_id: patientId, raised_at, why, escalation_level: level } = alert;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  return (
    <ItemCard
      alarming={isGrave(alert)}
      leading={<IcRoundWarning />}
      tone={alertTone(alert)}
      title={[kinds.label(pickLocalized, kind), patient].filter(Boolean).join('\u00a0• ')}
      subtitle={format.dateTime(raised_at)}
    >
      <p>{labelled(pickLocalized, ['Pourquoi', 'Why'], why ?? '—')}</p>
      {level != null && <p>{labelled(pickLocalized, ["Niveau d'escalade", 'Escalation level'], level)}</p>}
      {/* She may have several of one kind. */}
      <WhatAbout value={[patient, why].filter(Boolean).join(', ')}>
        <div className={buttons.pair}>
          {patientId && !onHerPage && <OpenRecordButton patientId={patientId} name={patient} />}
          {requestNamedIn(alert) ? (
            <OpenLaboratoryButton />
          ) : (
            <PrimaryButton
              label={pickLocalized('Pris en compte', 'Acknowledge')}
              onPress={() => acknowledgeAlert(alert, holders)}
            />
          )}
        </div>
      </WhatAbout>
    </ItemCard>
  );
}

/** Only its validation ends such an alert. */
function OpenLaboratoryButton() {
  const pickLocalized = usePickLocalized();
  const laboratories = useQuery(workspaceAccessProvider).data?.organisations.filter(({ type }) =>
    ['LABORATORY', 'IMAGING_CENTER'].includes(type),
  );
  const [first, second] = laboratories ?? [];
  return (
    <PrimaryButton
      label={pickLocalized('Ouvrir le laboratoire', 'Open the laboratory')}
      onPress={() => push(first && !second ? `/pro/lab/${first.orgId}` : '/pro')}
    />
  );
}
