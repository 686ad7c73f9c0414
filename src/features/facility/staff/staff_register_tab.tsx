/*
 * Lists a facility's staff declarations, or only its trainees when `areTrainees` is set, and leads
 * to each declaration and to the form for a new one. The chosen filters come from `choices`, while
 * the typed words are held as kept answers; the two meet in the query that `searchFor` builds. A
 * press on a row pushes the declaration's page. A new declaration passes through the form first,
 * which hands back an id, and then opens that same page. After the page the staff data is
 * reloaded, so the list can show what was changed there.
 */
import { useQueryClient } from '@tanstack/react-query';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineSchool from '~icons/ic/outline-school';
import IcRoundPersonAdd from '~icons/ic/round-person-add';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { StaffRegisterRow } from '../../../../contract/facility/staff';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { textOf } from '../../../core/form/text_answer';
import { useAnswersOfVisit } from '../../../core/form/unsaved_answers';
import { currentFullLocation, push, pushView } from '../../../core/navigation/page_stack';
import { queryOf } from '../../../core/navigation/route';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { SearchField } from '../../../core/ui/fields/search_field';
import { SelectField } from '../../../core/ui/fields/select_field';
import { useSearch } from '../../../core/ui/fields/use_search';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SearchResults } from '../../../core/ui/lists/search_results';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import type { ConsoleChoices } from '../../../core/ui/pages/organisation_console';
import { PageBody } from '../../../core/ui/pages/page_body';
import { orgStaffProvider } from '../../dossier/affiliations/affiliations';
import { StaffToConfirm } from '../../dossier/affiliations/facility_staff_list';
import type { FacilityTabProps } from '../console/console_tab';
import { ConfirmedColleagues } from './confirmed_colleagues';
import { reloadStaff, staffRegisterProvider } from './staff';
import { type Colleague, StaffDeclarationForm } from './staff_declaration_form';
import {
  declarationStatusColor,
  declarationStatusLabel,
  missingPapersText,
  staffCategories,
  staffCategoryLabel,
  staffFilters,
} from './staff_words';

/** The choice of a filter that leaves nobody out. */
const all = 'ALL';

interface StaffRegisterTabProps extends FacilityTabProps {
  /**
   * When true, the query is narrowed through `p_training`, the category filter is dropped, and the
   * blocks for staff to confirm and for undeclared colleagues stay hidden.
   */
  areTrainees: boolean;
  /**
   * Holds the chosen values by filter name: `staff` or `trainees` for the status, and `category`.
   * Each field passes `choose` only the name that it changes.
   */
  choices: ConsoleChoices;
}

/** Who works at the facility, or learns there. */
export const StaffRegisterTab = (props: StaffRegisterTabProps) => (
  // Names aren't for the address, where the filters stand.
  <WithKeptAnswers of={`staff_search ${props.facilityId} ${props.areTrainees ? 'trainees' : 'staff'}`}>
    {(answers) => <Register {...props} {...answers} />}
  </WithKeptAnswers>
);

type RegisterProps = StaffRegisterTabProps & KeptAnswers;

/**
 * Has to stand inside `WithKeptAnswers`, whose `kept` and `keptAs` give `useSearch` the words to
 * start from.
 */
function Register({ facilityId, areTrainees, choices, kept, keptAs }: RegisterProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const { chosen, choose } = choices;
  // Each mode keeps its status under its own name, so a status picked among trainees doesn't
  // narrow the staff list.
  const statusName = areTrainees ? 'trainees' : 'staff';
  // A value that isn't among the filters becomes `null`, which asks for every status. So `PENDING`
  // stays `PENDING`, while `ALL` or a mistyped word in the address becomes `null`.
  const status = staffFilters.has(chosen[statusName]) ? chosen[statusName] : null;
  // A category chosen for staff is ignored among trainees. Otherwise it would narrow their list
  // with no field on the page to undo it.
  const category = !areTrainees && staffCategories.has(chosen.category) ? chosen.category : null;
  // Gives back the words typed earlier and takes each change, so that the search can start again
  // where it was left.
  const typed = useAnswersOfVisit(kept, keptAs);
  const search = useSearch({
    start: textOf(typed.values().words),
    // Builds the query anew from the words and the current filters. Empty words are sent as
    // `null`, and so is `areTrainees` when false: the staff list doesn't ask for `p_training`
    // being false, it leaves that condition unset.
    searchFor: (words) =>
      staffRegisterProvider(facilityId, {
        p_status: status,
        p_category: category,
        p_query: words || null,
        p_training: areTrainees || null,
      }),
    pause: 400,
  });

  // The register's search and the list behind `orgStaffProvider` are separate queries, so a
  // refresh has to name both. `Promise.all` ends it only when both are done.
  const reloadStaffRegister = () =>
    Promise.all([search.results.refetch(), holders.invalidateQueries(orgStaffProvider(facilityId))]);
  // Serves both the rows and a form that has just been saved. The current query string is copied
  // to the new address, which is how the filters get there.
  const openStaffDeclaration = async (id: string) => {
    // The console lies below it with all that was chosen there, also after a reload.
    await push(`/facility/staff/${id}${queryOf(currentFullLocation())}`);
    // Comes after the awaited `push`, because a decision taken on that page can change the status
    // and so move the row out of the chosen filter.
    reloadStaff(holders);
  };
  // Called with a colleague from `ConfirmedColleagues`, or with none from the button below, which
  // wraps the call so that no press argument can be mistaken for a colleague.
  const openDeclarationForm = async (colleague?: Colleague) => {
    const form = <StaffDeclarationForm {...{ facilityId, colleague }} isTrainee={areTrainees} />;
    const id = await pushView<string>(form);
    // A form left without an id opens nothing, and the register stays as it was.
    if (id) await openStaffDeclaration(id);
  };
  // Turns a vocabulary's options into choices for the fields, in the order in which they are
  // written there. `PENDING` becomes the value `PENDING` with the label "À vérifier" or "To
  // review". The cast is needed because `Object.keys` is typed as plain strings.
  const words = <Code extends string>(options: Readonly<Record<Code, Parameters<typeof text>[0]>>) =>
    (Object.keys(options) as Code[]).map((value) => ({ value, label: text(options[value]) }));

  // Colleagues yet to be declared are worked out against the rows found, so they show only without
  // a status or category and once the search is up to date. With a filter on, people who are
  // declared but filtered out would look undeclared.
  return (
    <PageBody wide onRefresh={reloadStaffRegister}>
      {!areTrainees && <StaffToConfirm organisationId={facilityId} />}
      <SearchField
        label={pickLocalized('Nom, référence, numéro professionnel', 'Name, reference, professional number')}
        {...search.field}
        onChange={(words) => {
          // This handler replaces the `onChange` spread in from `search.field`, so it has to call
          // that one itself, or typing would no longer reach the search.
          search.field.onChange(words);
          typed.change({ words });
        }}
      />
      <ChoiceChips
        label={pickLocalized('État de la déclaration', 'State of the declaration')}
        isLabelHidden
        options={[{ value: all, label: pickLocalized('Tous', 'All') }, ...words(staffFilters.options)]}
        value={status ?? all}
        onChange={(next) => choose({ [statusName]: next })}
      />
      {!areTrainees && (
        <SelectField
          label={pickLocalized('Catégorie', 'Category')}
          options={[{ value: all, label: pickLocalized('Toutes', 'All') }, ...words(staffCategories.options)]}
          value={category ?? all}
          onChange={(next) => choose({ category: next })}
        />
      )}
      <SearchResults of={search} empty={pickLocalized('Aucune déclaration.', 'No declaration.')}>
        {(rows) => (
          <CardColumns inRows>
            {rows.map((row) => (
              <StaffRow key={row.id} row={row} onPress={() => openStaffDeclaration(row.id)} />
            ))}
          </CardColumns>
        )}
      </SearchResults>
      {!areTrainees && !status && !category && search.isUpToDate && (
        <ConfirmedColleagues
          facilityId={facilityId}
          declared={search.results.data}
          words={search.field.value}
          onPress={openDeclarationForm}
        />
      )}
      <BottomBar>
        <PrimaryButton
          label={
            areTrainees
              ? pickLocalized('Déclarer un stagiaire', 'Declare a trainee')
              : pickLocalized('Déclarer', 'Declare')
          }
          icon={<IcRoundPersonAdd />}
          onPress={() => openDeclarationForm()}
        />
      </BottomBar>
    </PageBody>
  );
}

function StaffRow({ row, onPress }: { row: StaffRegisterRow; onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  const { name, status, category, department, supervisor, ends_on, in_training, clinical_access } = row;
  // An absent count is taken as 0, and then the subtitle says nothing about papers.
  const missing = row.missing_documents ?? 0;
  // Empty parts fall out of the subtitle before it is joined. An approved nurse without a
  // department, supervisor or end date who lacks 2 papers reads "Approved • Nurse • 2 mandatory
  // document(s) missing".
  return (
    <ListRow
      leading={in_training ? <IcOutlineSchool /> : <IcOutlineBadge />}
      tone={declarationStatusColor(status)}
      title={name}
      subtitle={[
        declarationStatusLabel(pickLocalized, status),
        staffCategoryLabel(pickLocalized, category),
        department,
        supervisor && `${pickLocalized('superviseur', 'supervisor')} ${supervisor}`,
        ends_on && `${pickLocalized('fin', 'ends')} ${ends_on}`,
        missing > 0 && missingPapersText(pickLocalized, missing),
      ]
        .filter(Boolean)
        .join(' • ')}
      trailing={
        clinical_access && (
          <IcRoundVerifiedUser
            style={toneStyle('teal')}
            role="img"
            aria-hidden={false}
            aria-label={pickLocalized('Accès au service actif', 'Department access active')}
          />
        )
      }
      onPress={onPress}
    />
  );
}
