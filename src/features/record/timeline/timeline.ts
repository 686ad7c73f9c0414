import { infiniteQueryOptions } from '@tanstack/react-query';
import type { ComponentType } from 'react';
import IcOutlineAssignment from '~icons/ic/outline-assignment';
import IcOutlineCircle from '~icons/ic/outline-circle';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineHistoryEdu from '~icons/ic/outline-history-edu';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcOutlineSick from '~icons/ic/outline-sick';
import IcOutlineVaccines from '~icons/ic/outline-vaccines';
import IcOutlineWarningAmber from '~icons/ic/outline-warning-amber';
import IcRoundHealing from '~icons/ic/round-healing';
import type { EntrySource, TimelineEntryType, TimelineRow } from '../../../../contract/record/record';
import { keptCopy } from '../../../core/offline/kept_copy';
import {
  readPatientTimeline,
  timelinePageSize,
  timelinePurposes,
} from '../../../core/patient/patient_timeline';
import { isShort } from '../../../core/state/newest_page';
import type { Tone } from '../../../core/text/tone';
import { vocabulary } from '../../../core/text/vocabulary';

interface TimelinePage {
  patient_id: string;
  rows: TimelineRow[];
}

/** Everything in a patient's record, the newest first. Without a network it is the page that was read last. */
export const timelineProvider = (patientId: string) =>
  infiniteQueryOptions({
    queryKey: ['patient_timeline', patientId],
    async queryFn(query) {
      const { pageParam } = query;
      const read = async (): Promise<TimelinePage> => ({
        patient_id: patientId,
        rows: await readPatientTimeline(patientId, pageParam, timelinePurposes.own),
      });
      if (pageParam) return { data: await read(), savedAt: null };
      return keptCopy('timeline', read, ({ patient_id }) => patient_id === patientId)(query);
    },
    initialPageParam: null as TimelineRow | null,
    refetchOnMount: isShort,
    getNextPageParam: ({ data: { rows }, savedAt }) =>
      savedAt == null && rows.length === timelinePageSize ? rows.at(-1) : undefined,
  });

const entry = (french: string, english: string, icon: ComponentType) =>
  [french, english, 'blue' satisfies Tone, icon] as const;

export const entryTypes = vocabulary<TimelineEntryType>(
  {
    ENCOUNTER: entry('Consultation', 'Consultation', IcOutlineMedicalServices),
    DIAGNOSIS: entry('Diagnostic', 'Diagnosis', IcOutlineAssignment),
    SYMPTOM: entry('Symptôme', 'Symptom', IcOutlineSick),
    ALLERGY: entry('Allergie', 'Allergy', IcOutlineWarningAmber),
    HISTORY: entry('Antécédent', 'Medical history', IcOutlineHistoryEdu),
    VACCINATION: entry('Vaccination', 'Vaccination', IcOutlineVaccines),
    PROCEDURE: entry('Acte', 'Procedure', IcRoundHealing),
    HOSPITALIZATION: entry('Hospitalisation', 'Hospitalisation', IcOutlineLocalHospital),
    DOCUMENT: entry('Document', 'Document', IcOutlineDescription),
  },
  entry('Document', 'Document', IcOutlineCircle),
);

export const entrySources = vocabulary<EntrySource>(
  {
    CLINICIAN: ['Saisi par un soignant', 'Entered by a clinician'],
    PATIENT_REPORTED: ['Déclaré par vous', 'Reported by you'],
    EMERGENCY_PROVISIONAL: ['Saisi en urgence', 'Entered during an emergency'],
    IMPORTED_DOCUMENT: ['Document importé', 'Imported document'],
  },
  'CLINICIAN',
);
