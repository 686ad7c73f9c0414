import { useState } from 'react';
import type { DirectoryEntry } from '../../../../contract/connect/conversations';
import { failureSentence } from '../../../core/errors/refusal';
import { usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { useSaving } from '../../../core/ui/dialogs/use_saving';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { SearchField } from '../../../core/ui/fields/search_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { Card } from '../../../core/ui/lists/card';
import { SearchResults } from '../../../core/ui/lists/search_results';
import styles from './colleague_picker_sheet.module.css';
import { type Colleague, searchConferenceColleagues } from './conferences';

interface ColleaguePickerSheetProps {
  /** Who has been chosen before. */
  chosen?: readonly Colleague[];
  /** What is done with them before the sheet closes; it stays when that fails. */
  send?: (colleagues: readonly Colleague[]) => Promise<unknown>;
}

/** Finds doctors and nurses, and closes with those that were ticked, in that order. */
export function ColleaguePickerSheet({ chosen = [], send }: ColleaguePickerSheetProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [colleagues, setColleagues] = useState(chosen);
  const search = useSearch({ searchFor: searchConferenceColleagues, pause: 350 });
  const { busy, failure, run } = useSaving();

  const toggle = (id: string, name: string, isChosen: boolean) =>
    setColleagues((before) => {
      const others = before.filter((colleague) => colleague.id !== id);
      return isChosen ? [...others, { id, name }] : others;
    });

  return (
    <DialogFrame
      isTall
      title={pickLocalized('Inviter des confrères', 'Invite colleagues')}
      bottom={
        <>
          {failure !== null && <ErrorBanner message={text(failureSentence(failure))} />}
          <PrimaryButton
            label={`${pickLocalized('Inviter', 'Invite')} (${colleagues.length})`}
            busy={busy}
            disabled={colleagues.length === 0}
            onPress={() =>
              run(async () => {
                await send?.(colleagues);
                return colleagues;
              })
            }
          />
        </>
      }
    >
      <SearchField label={pickLocalized('Nom, spécialité…', 'Name, specialty…')} {...search.field} />
      <div inert={busy}>
        <SearchResults of={search}>
          {(found) => (
            <Card>
              {found.map((entry) => (
                <ColleagueRow
                  key={entry.target_id}
                  entry={entry}
                  isChosen={colleagues.some(({ id }) => id === entry.target_id)}
                  onChange={(isChosen) => toggle(entry.target_id, entry.name ?? '', isChosen)}
                />
              ))}
            </Card>
          )}
        </SearchResults>
      </div>
    </DialogFrame>
  );
}

interface ColleagueRowProps {
  entry: DirectoryEntry;
  isChosen: boolean;
  onChange: (isChosen: boolean) => void;
}

function ColleagueRow({ entry, isChosen, onChange }: ColleagueRowProps) {
  const pickLocalized = usePickLocalized();
  const { name, photo_path, subtitle_fr, subtitle_en, zone_label } = entry;
  return (
    <CheckRow
      label={
        <span className={styles.person}>
          <PersonAvatar photoPath={photo_path} initials={nameInitials(name ?? '')} radius={18} />
          <span>
            <b>{name}</b>
            <span className={styles.about}>
              {[pickLocalized(subtitle_fr, subtitle_en), zone_label].filter(Boolean).join(' · ')}
            </span>
          </span>
        </span>
      }
      checked={isChosen}
      onChange={onChange}
    />
  );
}
