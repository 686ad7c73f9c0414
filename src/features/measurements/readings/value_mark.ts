import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useMemo } from 'react';
import {
  type JudgedPatient,
  type JudgedReading,
  judge,
  type Urgency,
} from '../../../../contract/measurements/judgement';
import { knownPatients, readJudgedPatient } from '../../../core/patient/judged_patient';
import type { Tone } from '../../../core/text/tone';
import type { Wording } from '../../../core/text/wording';
import type { MeasurementRow } from './measurements';

/** By what this phone judges a patient's values; empty where it can't. */
export const judgedPatientProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['judged_patient', patientId],
    queryFn: ({ client }) => (patientId == null ? [] : knownPatients(client, patientId)),
    staleTime: 0,
  });

/** The word that stands beside a value outside its range; red is for danger alone. */
export interface ValueMark {
  tone: Tone;
  word: Wording;
}

const byUrgency: readonly Urgency[] = ['NOW', 'TODAY', 'SOON', 'AGAIN'];

export function markOf(reading: JudgedReading, patients: readonly JudgedPatient[]): ValueMark | null {
  const [gravest] = patients
    .flatMap((patient) => judge(reading, patient) ?? [])
    .sort((one, other) => byUrgency.indexOf(one.urgency) - byUrgency.indexOf(other.urgency));
  if (!gravest) return null;
  const { urgency, offBy } = gravest;
  return {
    tone: urgency === 'NOW' || urgency === 'TODAY' ? 'red' : 'orange',
    word: offBy.some((by) => by > 0) ? ['trop élevée', 'too high'] : ['trop basse', 'too low'],
  };
}

export const judgedRow = ({
  type,
  value,
  secondaryValue,
  unit,
  measuredAt,
}: MeasurementRow): JudgedReading => ({
  type,
  value,
  value_secondary: secondaryValue,
  unit,
  measured_at: measuredAt.toISOString(),
});

/** Marks the values of a patient by what this phone knows of her. */
export function useValueMarks(patientId: string | null): (reading: JudgedReading) => ValueMark | null {
  const { data: patients } = useQuery(judgedPatientProvider(patientId));
  return useMemo(() => (reading) => markOf(reading, patients ?? []), [patients]);
}

/** Reads what they are judged by, for a page that is about her readings. */
export function useFreshMarks(patientId: string | null): void {
  const holders = useQueryClient();
  useEffect(() => {
    if (patientId == null) return;
    void readJudgedPatient(holders, patientId).then(() =>
      holders.invalidateQueries(judgedPatientProvider(patientId)),
    );
  }, [holders, patientId]);
}
