import { type EnsureQueryDataOptions, type QueryKey, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { createOnce, type OpenTries } from '../../core/backend/create_once';
import type { JsonMap } from '../../core/backend/json_map';
import { FormMapProvider } from '../../core/form/form_field';
import type { FormItem } from '../../core/form/form_item';
import { FormItems } from '../../core/form/form_items';
import { createFormMap } from '../../core/form/form_map';
import { checkForm } from '../../core/form/form_problems';
import { useKeptAnswers, useUnsavedAnswers } from '../../core/form/unsaved_answers';
import { SavingFrame } from '../../core/ui/dialogs/saving_frame';
import { explainTransport } from './transport_words';

interface KeptFormDialogProps<Listed, Key extends QueryKey, Row, Sent> {
  /** The name under which the answers outlive a lost page. */
  keptAs: string;
  title: string;
  saveLabel: string;
  items: readonly FormItem[];
  /** What is chosen before anybody has chosen anything. */
  known?: JsonMap;
  /** Says more than the marks on the fields when something is missing. */
  onIncomplete?: () => void;
  /** Where it can be seen whether an earlier try has arrived. */
  list: EnsureQueryDataOptions<Listed, Error, Listed, Key>;
  rowsOf: (listed: Listed) => readonly Row[];
  isSame: (row: Row, sent: Sent) => boolean;
  read: (answers: JsonMap) => Sent;
  create: (sent: Sent) => Promise<unknown>;
  /** Stands above the questions. */
  children?: ReactNode;
}

/** Asks for something that a crew has no time to type twice, and sends it once. */
export function KeptFormDialog<Listed, Key extends QueryKey, Row, Sent>(
  props: KeptFormDialogProps<Listed, Key, Row, Sent>,
) {
  const kept = useKeptAnswers(props.keptAs);
  return kept && <KeptForm {...props} kept={kept} />;
}

function KeptForm<Listed, Key extends QueryKey, Row, Sent>({
  kept,
  keptAs,
  title,
  saveLabel,
  items,
  known,
  onIncomplete,
  list,
  rowsOf,
  isSame,
  read,
  create,
  children,
}: KeptFormDialogProps<Listed, Key, Row, Sent> & { kept: JsonMap }) {
  const holders = useQueryClient();
  const [form] = useState(() => createFormMap(known, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const [send] = useState(() =>
    createOnce({
      holders,
      list,
      rowsOf,
      isSame,
      create,
      memory: {
        read: () => (form.values().tries ?? null) as OpenTries<Row, Sent> | null,
        write: (tries) => form.change({ tries }),
      },
    }),
  );
  return (
    <SavingFrame
      title={title}
      saveLabel={saveLabel}
      explain={explainTransport}
      onCancel={() => markSaved()}
      check={() => {
        const isComplete = checkForm(form, items);
        if (!isComplete) onIncomplete?.();
        return isComplete;
      }}
      save={async () => {
        await send(read(form.values()));
        markSaved();
      }}
    >
      {children}
      <FormMapProvider form={form}>
        <FormItems items={items} />
      </FormMapProvider>
    </SavingFrame>
  );
}
