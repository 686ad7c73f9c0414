import type { DirectoryDoctor } from '../../../contract/care_team';
import { entriesOf } from '../../core/form/answer_list';
import { useFormField } from '../../core/form/form_field';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { SearchField } from '../../core/ui/fields/search_field';
import { useSearch } from '../../core/ui/fields/use_search';
import { SearchResults } from '../../core/ui/lists/search_results';
import { listReferralDoctors } from './referral_doctors';

type ChosenDoctor = Pick<DirectoryDoctor, 'doctor_id' | 'full_name'>;

interface DoctorChoiceProps {
  searchLabel: Wording;
  /** What the doctor is to be. */
  label: Wording;
  /** Stands before the name of who has been chosen. */
  chosenLabel: Wording;
}

/** Lets somebody look for a doctor by her name in a form, whose answer is called "doctor". */
export const doctorQuestion = (props: DoctorChoiceProps) =>
  ({
    kind: 'own',
    name: 'doctor',
    view: <DoctorChoice {...props} />,
    read: (value: unknown): ChosenDoctor | null => entriesOf<ChosenDoctor>([value])[0] ?? null,
  }) as const;

function DoctorChoice({ searchLabel, label, chosenLabel }: DoctorChoiceProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { value, change } = useFormField('doctor');
  const [chosen] = entriesOf<ChosenDoctor>([value]);
  const search = useSearch({ searchFor: listReferralDoctors });
  return (
    <>
      <SearchField label={text(searchLabel)} isLabelShown {...search.field} />
      <SearchResults of={search}>
        {(doctors) => (
          <RadioRows
            label={text(label)}
            options={doctors.map(({ doctor_id, full_name, specialty_fr }) => ({
              value: doctor_id,
              label: full_name,
              description: specialty_fr ?? undefined,
            }))}
            value={chosen?.doctor_id ?? null}
            onChange={(id) => {
              const found = doctors.find(({ doctor_id }) => doctor_id === id);
              if (found) change({ doctor_id: id, full_name: found.full_name });
            }}
          />
        )}
      </SearchResults>
      {/* Another search may no longer show whom she has chosen. */}
      {chosen && (
        <p>
          {text(chosenLabel)}
          {pickLocalized(' : ', ': ')}
          <strong>{chosen.full_name}</strong>
        </p>
      )}
    </>
  );
}
