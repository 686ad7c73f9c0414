import { useQuery } from '@tanstack/react-query';
import IcOutlinePersonAdd from '~icons/ic/outline-person-add';
import IcRoundAddHomeWork from '~icons/ic/round-add-home-work';
import IcRoundDomain from '~icons/ic/round-domain';
import type { FacilityDashboard } from '../../../../contract/facility/facilities';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { isAsked, orgStaffProvider } from '../../dossier/affiliations/affiliations';
import {
  verificationStatusColor,
  verificationStatusLabel,
} from '../../dossier/vocabulary/verification_status';
import type { FacilityTabProps } from './console_tab';
import {
  dashboardIndicators,
  facilityDashboardProvider,
  type Indicator,
  lacksServices,
} from './facility_dashboard';
import { IndicatorTile } from './indicator_tile';
import styles from './indicator_tile.module.css';

interface FacilityDashboardTabProps extends FacilityTabProps {
  open: (rows: Indicator['opens']) => void;
}

const needsPapers = ['PENDING', 'CORRECTIONS_REQUIRED', 'REJECTED', 'EXPIRED'];
const isStopped = ['SUSPENDED', 'REVOKED'];

/** Whoever manages a facility with its owner hears nowhere else that Tuvela no longer approves of it. */
function Standing({
  of,
  open,
}: { of: FacilityDashboard['organization'] } & Pick<FacilityDashboardTabProps, 'open'>) {
  const pickLocalized = usePickLocalized();
  if (!of || of.status === 'VERIFIED') return null;
  const { name, status } = of;
  const [toDo, onPress] = needsPapers.includes(status)
    ? [
        pickLocalized('Voyez les pièces demandées', 'See the documents asked for'),
        () => open({ tab: 'documents' }),
      ]
    : isStopped.includes(status)
      ? [pickLocalized('Contactez le support', 'Contact support'), () => void push('/support')]
      : [];
  return (
    <ListRow
      leading={<IcRoundDomain />}
      tone={verificationStatusColor(status)}
      title={labelled(pickLocalized, name, verificationStatusLabel(pickLocalized, status))}
      subtitle={toDo}
      onPress={onPress}
    />
  );
}

/** None of the figures counts who waits for the facility's word. */
function StaffToConfirm({ facilityId, open }: FacilityDashboardTabProps) {
  const pickLocalized = usePickLocalized();
  const { data: staff = [] } = useQuery(orgStaffProvider(facilityId));
  const count = staff.filter((row) => isAsked(row, 'ORGANIZATION')).length;
  if (count === 0) return null;
  return (
    <ListRow
      leading={<IcOutlinePersonAdd />}
      tone="orange"
      title={labelled(pickLocalized, ['Personnel à confirmer', 'Staff to confirm'], count)}
      onPress={() => open({ tab: 'staff' })}
    />
  );
}

/** How the facility stands now, in twenty figures. */
export function FacilityDashboardTab({ facilityId, open }: FacilityDashboardTabProps) {
  const pickLocalized = usePickLocalized();
  const dashboard = useQuery(facilityDashboardProvider(facilityId));
  return (
    <PageBody onRefresh={dashboard.refetch} wide>
      <AsyncContent of={dashboard}>
        {(loaded) => (
          <>
            <Standing of={loaded.organization} open={open} />
            <StaffToConfirm facilityId={facilityId} open={open} />
            {lacksServices(loaded) && (
              <ListRow
                leading={<IcRoundAddHomeWork />}
                tone="blue"
                title={pickLocalized("Déclarez d'abord vos services", 'Declare your services first')}
                subtitle={pickLocalized(
                  'Les lits, les soignants et les séjours en dépendent.',
                  'Beds, health workers and stays depend on them.',
                )}
                onPress={() => open({ tab: 'services' })}
              />
            )}
            <ListRow
              leading={<IcRoundDomain />}
              tone="blue"
              title={<strong>{loaded.organization?.name}</strong>}
              subtitle={
                <>
                  {`${loaded.organization?.internal_code ?? ''} • `}
                  {labelled(pickLocalized, ['statut', 'status'], loaded.organization?.status)}
                </>
              }
            />
            <p>
              {pickLocalized(
                'Appui long sur un indicateur : sa définition.',
                'Long-press an indicator for its definition.',
              )}
            </p>
            <div className={styles.tiles}>
              {dashboardIndicators.map((indicator) => (
                <IndicatorTile
                  key={String(indicator.label)}
                  indicator={indicator}
                  dashboard={loaded}
                  open={open}
                />
              ))}
            </div>
          </>
        )}
      </AsyncContent>
    </PageBody>
  );
}
