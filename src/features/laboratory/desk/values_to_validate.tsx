import { useQuery } from '@tanstack/react-query';
import IcRoundWarning from '~icons/ic/round-warning';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { alertCenterProvider, requestNamedIn } from '../../workspace/tasks/clinical_alerts';

interface ValuesToValidateProps {
  /** Of the request below, where her value stands already. */
  openCode: string | null;
  disabled: boolean;
  onOpen: (code: string) => void;
}

/** The critical values that no doctor knows of before somebody here has validated them. */
export function ValuesToValidate({ openCode, disabled, onOpen }: ValuesToValidateProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { data: alerts = [] } = useQuery(alertCenterProvider);
  const waiting = alerts.flatMap((alert) => {
    const code = requestNamedIn(alert);
    return code && code !== openCode ? { ...alert, code } : [];
  });
  if (waiting.length === 0) return null;
  return (
    <SectionCard
      icon={<IcRoundWarning />}
      tone="red"
      title={pickLocalized('Valeurs critiques à valider maintenant', 'Critical values to validate now')}
    >
      {waiting.map(({ id, patient, why, code, raised_at }) => (
        <ListRow
          key={id}
          title={patient}
          subtitle={[why, format.moment(raised_at)].join(' · ')}
          disabled={disabled}
          onPress={() => onOpen(code)}
        />
      ))}
    </SectionCard>
  );
}
