import { Fragment, type ReactNode } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { BegunFormRow } from '../../../core/form/begun_form_row';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { HowAlertsEnd } from '../../measurements/monitoring/how_alerts_end';
import { formsFor, type PregnancyForm, pregnancyForms, type WaitingForm } from './pregnancy_forms';
import { PregnancyHistory } from './pregnancy_history';
import styles from './pregnancy_summary_card.module.css';
import { dueDateSources, pregnancyGapLabel, pregnancyStatuses } from './pregnancy_words';

interface PregnancySummaryCardProps {
  pregnancy: PregnancySummary;
  patientId: string;
  /** What was written about it here, and isn't saved. */
  waiting: readonly WaitingForm[];
  onWrite: (form: PregnancyForm) => void;
  onContinue: (waiting: WaitingForm) => void;
}

const unknown = '—';

/** "38 SA + 2 j": weeks since the last period are called by their French letters in both languages. */
const termText = (days: number): string => `${Math.trunc(days / 7)} SA + ${days % 7} j`;

/** One pregnancy: how it stands, what is dangerous or missing, and what can be written down now. */
export function PregnancySummaryCard(props: PregnancySummaryCardProps) {
  const { pregnancy, patientId, waiting, onWrite, onContinue } = props;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { status, alerts, missing } = pregnancy;
  return (
    <SectionCard
      icon={<IcRoundPregnantWoman />}
      tone="pink"
      title={pregnancyStatuses.label(pickLocalized, status)}
    >
      {alerts?.map(({ why }) => (
        <InfoNote key={why} icon={<IcRoundWarningAmber />} tone="red">
          <strong>{why}</strong>
        </InfoNote>
      ))}
      {alerts && alerts.length > 0 && <HowAlertsEnd />}
      {waiting.map((each) => (
        <BegunFormRow
          key={`${each.form} ${each.openedAt}`}
          title={[
            pregnancyForms.label(pickLocalized, each.form),
            each.openedAt > 0 && format.moment(new Date(each.openedAt)),
          ]
            .filter(Boolean)
            .join(' • ')}
          onPress={() => onContinue(each)}
        />
      ))}
      <PregnancyFacts pregnancy={pregnancy} />
      {missing && missing.length > 0 && (
        <div className={styles.facts}>
          <strong>{pickLocalized('Informations manquantes', 'Missing information')}</strong>
          <div className={styles.chips}>
            {missing.map((code) => (
              <StatusChip key={code} label={pregnancyGapLabel(pickLocalized, code)} tone="orange" />
            ))}
          </div>
        </div>
      )}
      <div className={styles.actions}>
        {formsFor(status).map((form) => (
          <TonalButton
            key={form}
            label={pregnancyForms.label(pickLocalized, form)}
            onPress={() => onWrite(form)}
          />
        ))}
        <AiHelpButton
          task="PRENATAL_SUMMARY"
          patientId={patientId}
          label={pickLocalized("Résumé par l'IA", 'AI summary')}
        />
      </div>
      <PregnancyHistory pregnancy={pregnancy} />
    </SectionCard>
  );
}

interface AskSupportRowProps {
  title: string;
  subtitle: string;
}

const AskSupportRow = ({ title, subtitle }: AskSupportRowProps) => (
  <ListRow
    leading={<IcRoundSupportAgent />}
    title={title}
    subtitle={subtitle}
    trailing={<IcRoundChevronRight aria-hidden="true" />}
    onPress={() => void push('/support')}
  />
);

/** How a pregnancy ends that nobody can end here. */
export function EndedPregnancyRow() {
  const pickLocalized = usePickLocalized();
  return (
    <AskSupportRow
      title={pickLocalized('Fausse couche ou grossesse interrompue ?', 'Miscarriage or ended pregnancy?')}
      subtitle={pickLocalized(
        "L'équipe Tuvela ferme ce dossier : écrivez au support. Un enfant mort-né se note dans « Accouchement ».",
        'The Tuvela team closes this record: write to support. A stillborn child is recorded under "Delivery".',
      )}
    />
  );
}

/** A birth is written down once; each child has a record since then. */
export function WrongBirthRow() {
  const pickLocalized = usePickLocalized();
  return (
    <AskSupportRow
      title={pickLocalized("Une erreur dans l'accouchement ?", 'A mistake in the delivery?')}
      subtitle={pickLocalized(
        "Le poids et l'Apgar se corrigent sur la page de l'enfant. Pour le reste, écrivez au support.",
        "Weight and Apgar are corrected on the child's page. For anything else, write to support.",
      )}
    />
  );
}

function PregnancyFacts({ pregnancy }: { pregnancy: PregnancySummary }) {
  const pickLocalized = usePickLocalized();
  const { gestational_days: term, lmp_date, edd, edd_method: method, gravida, para } = pregnancy;
  const { risk_factors: risks, obstetric_history: history } = pregnancy;
  const facts: [label: string, value: ReactNode][] = [
    [pickLocalized('Terme', 'Gestational age'), term != null && termText(term)],
    [pickLocalized('Dernières règles', 'Last period'), lmp_date ?? unknown],
    [
      pickLocalized('Date prévue', 'Due date'),
      <Fragment key="due">
        {method ? `${edd ?? unknown} (${method})` : (edd ?? unknown)}
        {method && <InWords>{dueDateSources.label(pickLocalized, method)}</InWords>}
      </Fragment>,
    ],
    ['G / P', `${gravida ?? unknown} / ${para ?? unknown}`],
    [pickLocalized('Facteurs de risque documentés', 'Documented risk factors'), risks?.join(', ')],
    [pickLocalized('Antécédents', 'History'), history],
  ];
  return (
    <div className={styles.facts}>
      {facts.map(([label, value]) => value && <LabelValueLine key={label} label={label} value={value} />)}
    </div>
  );
}
