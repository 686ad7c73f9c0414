import { useQuery } from '@tanstack/react-query';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundError from '~icons/ic/round-error';
import IcRoundVerified from '~icons/ic/round-verified';
import type { QualityControlRow } from '../../../../contract/laboratory';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { useNoScans } from '../../../core/ui/fields/scanner_typing';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { QualityControlDialog } from './quality_control_dialog';
import styles from './quality_control_screen.module.css';
import { qualityControlsProvider, verdicts } from './quality_controls';

/** The controls of a laboratory's analysers, the newest first. */
export function QualityControlScreen({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  // Tubes lie on the same bench, and their codes would pass for values.
  useNoScans();
  const controls = useQuery(qualityControlsProvider(organisationId));
  const { refetch: loadQualityControls } = controls;
  const addQualityControl = () =>
    void pushView(<QualityControlDialog organisationId={organisationId} />, 'dialog');
  return (
    <SimplePage
      title={pickLocalized('Contrôle qualité', 'Quality control')}
      onRefresh={loadQualityControls}
      wide
    >
      <AsyncContent
        of={controls}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun contrôle sur 60 jours.', 'No control in 60 days.')}
        emptyHint={pickLocalized(
          'Notez chaque passage du matériel de contrôle dans vos automates.',
          'Log each run of control material in your analysers.',
        )}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((row, index) => (
              <ControlCard key={`${row.performed_at} ${index}`} control={row} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Nouveau contrôle', 'New control')}
          icon={<IcRoundAdd />}
          onPress={addQualityControl}
        />
      </BottomBar>
    </SimplePage>
  );
}

function ControlCard({ control }: { control: QualityControlRow }) {
  const { result, test_name, equipment, expected_value, measured_value, unit, anomaly, corrective_action } =
    control;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const hasPassed = result === 'PASS';
  const lines = [
    control.control_level,
    pickLocalized(
      `attendu ${expected_value ?? '—'} / mesuré ${measured_value ?? '—'}\u00a0${unit ?? ''}`,
      `expected ${expected_value ?? '—'} / measured ${measured_value ?? '—'}\u00a0${unit ?? ''}`,
    ),
    anomaly && labelled(pickLocalized, ['anomalie', 'anomaly'], anomaly),
    corrective_action && labelled(pickLocalized, 'action', corrective_action),
    control.author,
  ];
  return (
    <Card>
      <ListRow
        leading={hasPassed ? <IcRoundVerified /> : <IcRoundError />}
        tone={hasPassed ? 'teal' : 'red'}
        title={[test_name, equipment].filter(Boolean).join(' • ')}
        subtitle={
          <>
            <span className={styles.line}>
              {`${format.dateTime(control.performed_at)} • `}
              <strong className={styles.verdict}>{verdicts.label(pickLocalized, result)}</strong>
            </span>
            {lines.map(
              (line, index) =>
                line && (
                  <span key={index} className={styles.line}>
                    {line}
                  </span>
                ),
            )}
          </>
        }
      />
    </Card>
  );
}
