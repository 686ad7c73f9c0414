import IcRoundSend from '~icons/ic/round-send';
import { longestQuestion } from '../../../contract/assistant';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { TextField } from '../../core/ui/fields/text_field';
import { Spinner } from '../../core/ui/pages/spinner';
import styles from './question_bar.module.css';

interface QuestionBarProps {
  value: string;
  isBusy: boolean;
  onChange: (text: string) => void;
  onSend: () => void;
}

export function QuestionBar({ value, isBusy, onChange, onSend }: QuestionBarProps) {
  const pickLocalized = usePickLocalized();
  return (
    // What stands here outlives a restart: it needn't keep the page from one.
    <div className={styles.bar} onInput={(event) => event.stopPropagation()}>
      <div className={styles.field}>
        <TextField
          label={pickLocalized('Posez votre question de santé…', 'Ask your health question…')}
          multiline
          rows={1}
          maxLength={longestQuestion}
          value={value}
          onChange={onChange}
        />
      </div>
      <IconButton
        label={pickLocalized("Demander à l'assistant", 'Ask the assistant')}
        icon={isBusy ? <Spinner /> : <IcRoundSend />}
        disabled={isBusy}
        onPress={onSend}
      />
    </div>
  );
}
