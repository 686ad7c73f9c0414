import { useQuery } from '@tanstack/react-query';
import IcRoundDomain from '~icons/ic/round-domain';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { verificationStatusLabel } from '../../dossier/vocabulary/verification_status';
import type { ConsoleTab, FacilityTabProps } from './console_tab';
import { facilityDashboardProvider, indicators } from './facility_dashboard';
import { IndicatorTile } from './indicator_tile';
import styles from './indicator_tile.module.css';

interface FacilityDashboardTabProps extends FacilityTabProps {
  openTab: (tab: ConsoleTab) => void;
}

/** How the facility stands now, in twenty figures. */
export function FacilityDashboardTab({ facilityId, openTab }: FacilityDashboardTabProps) {
  const pickLocalized = usePickLocalized();
  const dashboard = useQuery(facilityDashboardProvider(facilityId));
  return (
    <PageBody onRefresh={dashboard.refetch} wide>
      <AsyncContent of={dashboard}>
        {(loaded) => (
          <>
            <ListRow
              leading={<IcRoundDomain />}
              tone="blue"
              title={loaded.organization?.name}
              subtitle={[
                loaded.organization?.internal_code,
                `${pickLocalized('statut', 'status')} : ${verificationStatusLabel(pickLocalized, loaded.organization?.status ?? null)}`,
              ]
                .filter(Boolean)
                .join(' • ')}
            />
            <p>
              {pickLocalized(
                'Appui long sur un indicateur : sa définition.',
                'Long-press an indicator for its definition.',
              )}
            </p>
            <div className={styles.tiles}>
              {indicators.map((indicator) => (
                <IndicatorTile
                  key={String(indicator.label)}
                  indicator={indicator}
                  dashboard={loaded}
                  openTab={openTab}
                />
              ))}
            </div>
          </>
        )}
      </AsyncContent>
    </PageBody>
  );
}
