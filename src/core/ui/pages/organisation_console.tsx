import type { UseQueryResult } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { usePage } from '../../navigation/page_context';
import { tellInAddress } from '../../navigation/tell_in_address';
import { SelectField } from '../fields/select_field';
import { AppTopBar } from './app_top_bar';
import { AsyncContent } from './async_content';
import styles from './organisation_console.module.css';
import { SimplePage } from './simple_page';
import { TabBar } from './tab_bar';
import { TabPanels, type TabWithContent } from './tab_panels';

interface Organisation {
  id: string;
  name: string;
}

/** What is chosen in a console, by its name in the address: a reload and the way back find the same. */
export interface ConsoleChoices {
  /** Anything may stand in an address. */
  chosen: Readonly<Record<string, string | undefined>>;
  /** Never a name or anything else that a browser's history mustn't hold. */
  choose: (changes: Record<string, string>) => void;
}

interface ConsoleFrame<Each extends Organisation> {
  title: string;
  path: '/coverage' | '/facility';
  /** What the address names. */
  asked: URLSearchParams;
  /** What the choice is called for whoever has several. */
  choiceLabel: string;
  /** The first one opens where none is asked for. Their contents are `PageBody`s. */
  tabsFor: (organisation: Each, choices: ConsoleChoices) => readonly TabWithContent[];
}

interface OrganisationConsoleProps<Each extends Organisation> extends ConsoleFrame<Each> {
  organisations: UseQueryResult<readonly Each[]>;
  /** Said to whoever has none. */
  reserved: string;
}

/** Where somebody runs the organisations that are in her hands, one at a time. */
export function OrganisationConsole<Each extends Organisation>({
  organisations,
  reserved,
  ...frame
}: OrganisationConsoleProps<Each>) {
  const [first, ...others] = organisations.data ?? [];
  if (first) return <Console organisations={[first, ...others]} {...frame} />;
  return (
    <SimplePage title={frame.title} onRefresh={organisations.refetch}>
      <AsyncContent of={organisations}>{() => <p>{reserved}</p>}</AsyncContent>
    </SimplePage>
  );
}

function Console<Each extends Organisation>({
  title,
  path,
  asked,
  choiceLabel,
  tabsFor,
  organisations,
}: ConsoleFrame<Each> & { organisations: readonly [Each, ...Each[]] }) {
  const page = usePage();
  const id = useId();
  const [chosen, setChosen] = useState<Record<string, string>>(() => Object.fromEntries(asked));
  // She may have been taken off the one that she was looking at.
  const organisation = organisations.find((each) => each.id === chosen.org) ?? organisations[0];
  const show = (next: Record<string, string>) => {
    setChosen(next);
    tellInAddress(page, `${path}?${new URLSearchParams(next)}`);
  };
  const choose = (changes: Record<string, string>) => show({ ...chosen, org: organisation.id, ...changes });
  const tabs = tabsFor(organisation, { chosen, choose });
  const open = (tabs.find(({ value }) => value === chosen.tab) ?? tabs[0])?.value ?? '';
  return (
    <>
      <AppTopBar
        title={title}
        subtitle={organisations.length === 1 && organisation.name}
        extra={
          <>
            {organisations.length > 1 && (
              <div className={styles.choice}>
                <SelectField
                  label={choiceLabel}
                  options={organisations.map(({ id: value, name: label }) => ({ value, label }))}
                  value={organisation.id}
                  onChange={(org) => show({ org })}
                />
              </div>
            )}
            <TabBar label={title} tabs={tabs} value={open} onChange={(tab) => choose({ tab })} id={id} />
          </>
        }
      />
      <TabPanels key={organisation.id} tabs={tabs} value={open} id={id} holdsPages />
    </>
  );
}
