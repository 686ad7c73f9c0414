import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { StaffRow } from '../../../../contract/dossier/affiliations';
import type { StaffRegisterRow } from '../../../../contract/facility/staff';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionOfRows } from '../../../core/ui/lists/row_columns';
import { Spinner } from '../../../core/ui/pages/spinner';
import { orgStaffProvider } from '../../dossier/affiliations/affiliations';
import { facilityServicesProvider } from '../services/facility_services';
import type { Colleague } from './staff_declaration_form';
import { undeclared } from './undeclared';

interface ConfirmedColleaguesProps {
  facilityId: string;
  /** What the register has found; nobody stands there twice. */
  declared: readonly StaffRegisterRow[] | undefined;
  /** What it was searched for. */
  words: string;
  onPress: (colleague: Colleague) => void;
}

/** Who works at the facility by its own word, without a declaration: the register holds declarations alone. */
export function ConfirmedColleagues({ facilityId, declared, words, onPress }: ConfirmedColleaguesProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { data: staff = [] } = useQuery(orgStaffProvider(facilityId));
  const hasServices = Boolean(useQuery(facilityServicesProvider(facilityId)).data?.length);
  const opening = useMutation({
    async mutationFn(colleague: StaffRow): Promise<Colleague> {
      const services = await holders.ensureQueryData(facilityServicesProvider(facilityId));
      const department = services.find(({ name }) => name === colleague.service);
      return { ...colleague, department_id: department?.id ?? null };
    },
    onError: showErrorSnack,
  });
  if (!declared) return null;
  const colleagues = undeclared(staff, declared, words);
  if (colleagues.length === 0) return null;
  return (
    <SectionOfRows
      icon={<IcOutlinePerson />}
      title={pickLocalized('Travaillent ici, pas encore déclarés', 'Work here, not declared yet')}
    >
      <p>
        {hasServices &&
          pickLocalized(
            'Déclarez-les pour leur ouvrir un service. ',
            'Declare them to open a department to them. ',
          )}
        {pickLocalized(
          'Pour qui est parti, déclarez puis touchez « Départ / fin » : ses accès se ferment.',
          'For whoever has left, declare, then press “Departure / end”: the access closes.',
        )}
      </p>
      {colleagues.map((colleague) => (
        <ListRow
          key={colleague.affiliation_id}
          title={colleague.full_name}
          subtitle={[colleague.license_number, colleague.service, colleague.function_title]
            .filter(Boolean)
            .join(' • ')}
          trailing={
            opening.isPending && opening.variables === colleague ? (
              <Spinner />
            ) : (
              <IcRoundChevronRight aria-hidden="true" />
            )
          }
          // Only where she still looks at this list.
          onPress={() => opening.mutate(colleague, { onSuccess: onPress })}
        />
      ))}
    </SectionOfRows>
  );
}
