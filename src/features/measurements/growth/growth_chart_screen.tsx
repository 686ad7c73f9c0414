import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundCircle from '~icons/ic/round-circle';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import IcRoundTrendingFlat from '~icons/ic/round-trending-flat';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { GrowthChartAnswer, GrowthIndicator } from '../../../../contract/measurements/growth';
import type { MeasurementTypeCode } from '../../../../contract/measurements/measurement_types';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop, push } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { ScreenRecordingGuard } from '../../../core/ui/pages/screen_recording_guard';
import { SideBySide } from '../../../core/ui/pages/side_by_side';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useMeasurementPages } from '../measurement_pages';
import styles from './growth.module.css';
import {
  growthChartProvider,
  growthCodes,
  growthIndicators,
  noDiagnosis,
  placedPoints,
  pointFacts,
} from './growth_chart';
import { GrowthChart } from './growth_curves';
import { exportGrowthReport } from './growth_report';

const legend: readonly (readonly [Tone, Wording])[] = [
  ['red', '−3 / +3 Z'],
  ['orange', '−2 / +2 Z'],
  ['teal', ['Médiane OMS', 'WHO median']],
  ['blue', ["Mesures de l'enfant", "Child's measurements"]],
];

/** What is measured for a curve, where that isn't the weight. */
const measuredFor: Partial<Record<GrowthIndicator, MeasurementTypeCode>> = {
  LHFA: 'HEIGHT',
  HCFA: 'HEAD_CIRCUMFERENCE',
};

interface GrowthChartScreenProps {
  patientId: string;
  name: string;
}

/** How a child grows, compared with healthy children of the same age. */
export function GrowthChartScreen({ patientId, name }: GrowthChartScreenProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const page = usePage();
  const [indicator, setIndicator] = useState<GrowthIndicator>('WFA');
  const chart = useQuery(growthChartProvider(patientId, indicator));
  const { add } = useMeasurementPages();
  const isParent = useRepresentedPatient()?.id === patientId;
  const sharing = useMutation({
    mutationFn: () =>
      exportGrowthReport({
        holders,
        patientId,
        name,
        pickLocalized,
        format,
        isWanted: () => isPageOnTop(page),
      }),
    onError: showErrorSnack,
  });
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={pickLocalized('Croissance', 'Growth')}
        onRefresh={chart.refetch}
        wide
        icons={
          <IconButton
            label={pickLocalized('Rapport PDF', 'PDF report')}
            icon={<IcRoundPictureAsPdf />}
            disabled={sharing.isPending}
            onPress={() => sharing.mutate()}
          />
        }
      >
        <SectionTitle title={name} />
        <ChoiceChips
          label={pickLocalized('Indicateur', 'Indicator')}
          isLabelHidden
          inOneLine
          options={growthCodes.map((value) => ({
            value,
            label: growthIndicators.label(pickLocalized, value),
          }))}
          value={indicator}
          onChange={setIndicator}
        />
        <AsyncContent of={chart}>
          {(answer) => (
            <Growth
              answer={answer}
              onAdd={isParent ? () => push(add(measuredFor[indicator] ?? 'BODY_WEIGHT')) : undefined}
            />
          )}
        </AsyncContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}

interface GrowthProps {
  answer: GrowthChartAnswer;
  /** For a parent, who measures the child herself. */
  onAdd?: () => void;
}

function Growth({ answer, onAdd }: GrowthProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  if (answer.available !== true) {
    return (
      <InfoNote icon={<IcRoundVerifiedUser />} tone="blue">
        {pickLocalized(
          'Le sexe à la naissance et la date de naissance sont nécessaires pour les références OMS.',
          'Sex at birth and date of birth are required for the WHO references.',
        )}
        {/* Only the operator can enter them later. */}
        {onAdd && (
          <TextButton
            label={pickLocalized('Écrire au support Tuvela', 'Write to Tuvela support')}
            onPress={() => push('/support')}
          />
        )}
      </InfoNote>
    );
  }
  const { points, preterm, sources } = answer;
  return (
    <SideBySide
      beside={
        <>
          <Points {...answer} points={points ?? []} />
          {onAdd && (
            <TonalButton
              icon={<IcRoundAdd />}
              label={pickLocalized('Ajouter une mesure', 'Add a measurement')}
              onPress={onAdd}
            />
          )}
          <p className={styles.small}>{text(noDiagnosis)}</p>
          {sources?.map(({ title, version }) => (
            <p key={title} className={styles.small}>
              {title} ({version})
            </p>
          ))}
        </>
      }
    >
      <Card>
        <div className={styles.card}>
          <GrowthChart {...answer} points={placedPoints(answer)} />
        </div>
      </Card>
      <ul className={styles.legend}>
        {legend.map(([tone, label]) => (
          <li key={tone} style={toneStyle(tone)}>
            {text(label)}
          </li>
        ))}
      </ul>
      {preterm && (
        <InfoNote icon={<IcOutlineInfo />} tone="blue">
          {pickLocalized(
            "Né(e) prématuré(e) : le score Z selon l'âge corrigé est aussi indiqué.",
            'Born preterm: the z-score for corrected age is also shown.',
          )}
        </InfoNote>
      )}
    </SideBySide>
  );
}

type PointsProps = Pick<GrowthChartAnswer, 'unit' | 'x_unit' | 'preterm'> & {
  points: NonNullable<GrowthChartAnswer['points']>;
};

/** The newest first. */
function Points({ points, unit, ...reference }: PointsProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  if (points.length === 0) {
    return (
      <p>
        {pickLocalized(
          'Aucune mesure pour cet indicateur. Ajoutez le poids, la taille ou le périmètre crânien dans « Signes vitaux et mesures ».',
          'No measurement for this indicator yet. Add weight, height or head circumference in “Vital signs and measurements”.',
        )}
      </p>
    );
  }
  return [...points].reverse().map((point, index) => (
    <ListRow
      key={index}
      leading={point.trajectory_change ? <IcRoundTrendingFlat /> : <IcRoundCircle />}
      tone={point.trajectory_change ? 'orange' : 'blue'}
      title={`${point.value} ${unit}${reference.x_unit === 'CM' ? ` — ${point.x} cm` : ''}`}
      subtitle={pointFacts(pickLocalized, format, reference, point).map((fact) => (
        <span key={fact} className={styles.facts}>
          {fact}
        </span>
      ))}
    />
  ));
}
