import { useState } from 'react';
import { usePage } from '../../core/navigation/page_context';
import { tellInAddress } from '../../core/navigation/tell_in_address';
import { useToday } from '../../core/state/today';
import { pickDateRange } from '../../core/ui/fields/date_time_pickers';
import {
  choiceOf,
  queryOf,
  type ReportChoice,
  type ReportPeriod,
  reportPeriodRange,
  selectableDays,
  todayInKinshasa,
} from './report_period';

/** The period and the organisation, which the address holds too: a reload shows the same report. */
export function useReportChoice(query: URLSearchParams, isInstitutional: boolean) {
  const page = usePage();
  // A page that was left open overnight has other days.
  useToday();
  const [choice, setChoice] = useState(() => choiceOf(query));
  const days = choice.days ?? reportPeriodRange(choice.period, todayInKinshasa());
  const choose = (changes: Partial<ReportChoice>) => {
    const next = { ...choice, ...changes };
    setChoice(next);
    const query = queryOf(next);
    tellInAddress(
      page,
      isInstitutional ? `/facility/report?tab=reports&${query}` : `/activity-reports?${query}`,
    );
  };
  return {
    ...choice,
    days,
    chooseOrganisation: (organisationId: string | null) => choose({ organisationId }),
    async choosePeriod(period: ReportPeriod) {
      if (period !== 'custom') {
        choose({ period, days: null });
        return;
      }
      const picked = await pickDateRange(days, selectableDays(todayInKinshasa()));
      if (picked) choose({ period, days: picked });
    },
  };
}
