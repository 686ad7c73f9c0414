import { useId, useLayoutEffect } from 'react';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundDoneAll from '~icons/ic/round-done-all';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundShield from '~icons/ic/round-shield';
import { goTo } from '../../core/navigation/page_stack';
import { isInstalled } from '../../core/platform/phone_setup';
import { usePickLocalized } from '../../core/text/language';
import { toneStyle } from '../../core/text/tone';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { CheckRow } from '../../core/ui/fields/check_row';
import visuallyHidden from '../../core/ui/visually_hidden.module.css';
import type { CoverProps } from './cover_props';
import {
  confirmAutostart,
  fixReliabilityItem,
  reliabilityChecklist,
  turnOnAllReliabilityItems,
} from './reliability_checklist';
import styles from './reliability_checklist_card.module.css';
import {
  describeManualSteps,
  describeReliabilityItems,
  type ReliabilityItemTexts,
} from './reliability_item_texts';
import { knownReliabilityItems, missingReliabilityItems, type ReliabilityItem } from './reliability_items';

export function ReliabilityChecklistCard({ onCover }: CoverProps) {
  const pickLocalized = usePickLocalized();
  const { setup, isAutostartConfirmed } = reliabilityChecklist();
  const missing = missingReliabilityItems(setup, isAutostartConfirmed);
  useLayoutEffect(() => {
    onCover(true);
    return () => onCover(false);
  }, [onCover]);
  const known = knownReliabilityItems(setup);
  const items = describeReliabilityItems(pickLocalized).filter(({ item }) => known.includes(item));
  return (
    <main className={styles.card}>
      <div className={styles.column}>
        <IcRoundShield className={styles.shield} aria-hidden="true" />
        <h1 ref={focusOnce} className={styles.title} tabIndex={-1}>
          {pickLocalized('Autorisations obligatoires', 'Required permissions')}
        </h1>
        <p className={styles.explanation}>
          {pickLocalized(
            "Tuvela doit fonctionner en arrière-plan pour recevoir les appels, les messages, les urgences et les alertes, même lorsque l'application est fermée. Activez chaque élément : l'application s'ouvre dès que tout est activé.",
            'Tuvela must run in the background to receive calls, messages, emergencies and alerts, even when the app is closed. Turn on each item: the app opens as soon as everything is on.',
          )}
        </p>
        <PrimaryButton
          label={pickLocalized('Tout activer', 'Turn everything on')}
          icon={<IcRoundDoneAll />}
          onPress={turnOnAllReliabilityItems}
        />
        {items.map((texts) => (
          <ChecklistItem key={texts.item} {...texts} isMissing={missing.includes(texts.item)} />
        ))}
        <OutlinedButton
          label={pickLocalized('Urgence', 'Emergency')}
          icon={<IcRoundEmergency />}
          danger
          onPress={() => goTo('/emergency')}
        />
      </div>
    </main>
  );
}

const focusOnce = (heading: HTMLElement | null) => heading?.focus();

function ChecklistItem({
  item,
  icon,
  title,
  explanation,
  isMissing,
}: ReliabilityItemTexts & { isMissing: boolean }) {
  const pickLocalized = usePickLocalized();
  const titleId = useId();
  const wasTried = reliabilityChecklist(({ tried }) => tried.has(item));
  return (
    <section
      className={styles.item}
      style={toneStyle(isMissing ? 'orange' : 'teal')}
      aria-labelledby={titleId}
    >
      <div className={styles.line}>
        <span className={styles.icon} aria-hidden="true">
          {icon}
        </span>
        <h2 id={titleId} className={styles.name}>
          {title}
        </h2>
        {isMissing ? (
          <TextButton label={pickLocalized('Activer', 'Turn on')} onPress={() => fixReliabilityItem(item)} />
        ) : (
          <span className={styles.icon}>
            <IcRoundCheckCircle />
            <span className={visuallyHidden.hidden}>{pickLocalized('Activé', 'On')}</span>
          </span>
        )}
      </div>
      {isMissing && (
        <div className={styles.help}>
          <p>{explanation}</p>
          {wasTried && <ManualSteps item={item} />}
        </div>
      )}
    </section>
  );
}

/** What the person can do where a page can't help her any further. */
function ManualSteps({ item }: { item: ReliabilityItem }) {
  const pickLocalized = usePickLocalized();
  if (item === 'autostart') {
    return (
      <CheckRow
        label={pickLocalized("C'est activé pour Tuvela", 'It is on for Tuvela')}
        checked={false}
        onChange={confirmAutostart}
      />
    );
  }
  const steps = describeManualSteps(pickLocalized, item, isInstalled());
  return (
    steps && (
      <p className={styles.steps} role="status">
        {steps}
      </p>
    )
  );
}
