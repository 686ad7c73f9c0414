import IcOutlineSick from '~icons/ic/outline-sick';
import IcRoundNotificationsActive from '~icons/ic/round-notifications-active';
import type { SideEffectField, SideEffectReportRow } from '../../../../contract/oncology/record';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording } from '../../../core/text/wording';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { factLine, levelWording, oncologyDateText } from './treatment_words';

interface SideEffectsSectionProps {
  reports: readonly SideEffectReportRow[] | null;
  fields: readonly SideEffectField[] | null;
}

/** "Fatigue : Légère, Douleurs : Forte". */
export function useEffectsText(fields: readonly SideEffectField[] | null) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const names = new Map(fields?.map(({ field, fr, en }) => [field, pickLocalized(fr, en)]));
  return (effects: Readonly<Record<string, number>> | null): string =>
    Object.entries(effects ?? {})
      .map(([field, level]) => labelled(pickLocalized, names.get(field) ?? field, text(levelWording(level))))
      .join(', ') || pickLocalized('Note seulement', 'Note only');
}

/** What a patient has told of her treatment. */
export function SideEffectsSection({ reports, fields }: SideEffectsSectionProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const effectsText = useEffectsText(fields);
  return (
    <SectionCard
      icon={<IcOutlineSick />}
      title={pickLocalized('Effets indésirables déclarés', 'Reported side effects')}
    >
      {!reports?.length && <p>{pickLocalized('Aucune déclaration.', 'No report.')}</p>}
      {reports?.map(({ effects, reported_at, note, alerts }) => (
        <ListRow
          key={`${reported_at} ${note}`}
          title={effectsText(effects)}
          subtitle={factLine(oncologyDateText(format.moment, reported_at), note)}
          trailing={
            (alerts ?? 0) > 0 && (
              <StatusChip
                icon={<IcRoundNotificationsActive aria-hidden="true" />}
                label={pickLocalized('Équipe prévenue', 'Team notified')}
                tone="orange"
              />
            )
          }
        />
      ))}
    </SectionCard>
  );
}
