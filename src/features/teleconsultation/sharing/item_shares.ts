import { queryOptions } from '@tanstack/react-query';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { isRefused } from '../refusable_content';

/** Everything that the patient's side lets single doctors read, or has let them. */
export const itemSharesProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['my_item_shares', patientId],
    queryFn: () => ConsultationRecordsRepository.myItemShares(patientId),
    staleTime: 0,
  });

/** What holds for sharing from a record; null for everybody but its owner and her representatives. */
export const minorRightsSummaryProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['minor_rights_summary', patientId],
    queryFn: async () => {
      try {
        return await ConsultationRecordsRepository.minorRightsSummary(patientId);
      } catch (failure) {
        if (isRefused(failure)) return null;
        throw failure;
      }
    },
  });
