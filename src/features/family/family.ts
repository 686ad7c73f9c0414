import { queryOptions } from '@tanstack/react-query';
import {
  fullAge,
  type LinkStatus,
  type MinorParams,
  type Relationship,
  type RepresentedPatient,
} from '../../../contract/family';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { newDocumentPath, storeDocument } from '../../core/backend/compliance_storage';
import type { StepsDone } from '../../core/backend/steps_done';
import { signedInUserId } from '../../core/backend/stored_session';
import { AppError } from '../../core/errors/app_error';
import { readStoredFile } from '../../core/platform/file_store';
import { localNow } from '../../core/state/server_clock';
import { yearsSince } from '../../core/text/ages';
import { dayFrom, formatIsoDate, parseDateText } from '../../core/text/dates';
import type { PickLocalized } from '../../core/text/language';
import { vocabulary } from '../../core/text/vocabulary';
import { labelled, type Wording, wordingText } from '../../core/text/wording';

export const FamilyService = {
  /** Stores the photo of the paper that proves the link, by the name under which it is kept on this phone. */
  async storeProof(photo: string, steps: StepsDone, onProgress: (share: number) => void): Promise<string> {
    const path = await steps.once('path', photo, () => newDocumentPath(signedInUserId(), 'representation'));
    await steps.once('proof', path, async () => {
      const proof = await readStoredFile(photo);
      if (!proof) throw new AppError('photoUnreadable', null);
      await storeDocument(path, proof, onProgress);
    });
    return path;
  },

  /** Asks for a child's record to be opened; an agent checks the proof of the link first. */
  registerMinor: (minor: MinorParams) => callAppRpc('register_minor', minor),

  claimRecordAtMajority: (recordNumber: string, dateOfBirth: string) =>
    callAppRpc('claim_record_at_majority', {
      p_record_number: recordNumber.trim(),
      p_date_of_birth: dateOfBirth,
    }),

  async latestMajorityClaim() {
    const { rest } = await readBackendClient();
    const { data, error } = await rest
      .from('majority_claims')
      .select('id, status, created_at, reason')
      .order('created_at', { ascending: false })
      .limit(1)
      .maybeSingle();
    if (error) throw error;
    return data;
  },
};

/** The doctors of a child, and those who have been asked. */
export const childCareOverviewProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['child_care_overview', patientId],
    queryFn: () => callAppRpc('child_care_overview', { p_patient: patientId }),
  });

export const latestMajorityClaimProvider = queryOptions({
  queryKey: ['majority_claims'],
  queryFn: FamilyService.latestMajorityClaim,
});

export const relationships = vocabulary<Relationship>(
  {
    PARENT: 'Parent',
    LEGAL_GUARDIAN: ['Tuteur légal', 'Legal guardian'],
    OTHER_LEGAL_REPRESENTATIVE: ['Autre représentant légal', 'Other legal representative'],
  },
  'PARENT',
);

export const linkStatuses = vocabulary<LinkStatus>(
  {
    PENDING: ['vérification en cours', 'verification in progress'],
    VERIFIED: ['lien vérifié', 'link verified'],
    REJECTED: ['refusé', 'rejected'],
    ENDED: ['terminé', 'ended'],
  },
  'PENDING',
);

/** Whether an agent still looks at the proof. */
export const isInCheck = ({ status }: RepresentedPatient): boolean => (status ?? 'PENDING') === 'PENDING';

/** Whether another proof may open the record of a refused link, and hasn't been sent yet. */
export const canAskAgain = (
  { status, full_name, date_of_birth }: RepresentedPatient,
  family: readonly RepresentedPatient[],
): boolean =>
  status === 'REJECTED' &&
  yearsSince(date_of_birth) < fullAge &&
  !family.some(
    (other) =>
      other.status !== 'REJECTED' && other.full_name === full_name && other.date_of_birth === date_of_birth,
  );

const linkInCheck: Wording = [
  "Le lien avec l'enfant est en cours de vérification par l'équipe Tuvela. Son dossier s'ouvrira dès la validation.",
  "The link with the child is being verified by the Tuvela team. The child's record will open once it is approved.",
];

/** Why the record of a child is closed. */
export function linkText(pickLocalized: PickLocalized, child: RepresentedPatient | undefined): string {
  if (child?.status !== 'REJECTED' && child?.status !== 'ENDED')
    return wordingText(pickLocalized, linkInCheck);
  const outcome = [linkStatuses.label(pickLocalized, child.status), child.rejection_reason];
  return labelled(
    pickLocalized,
    ["Lien avec l'enfant", 'Link with the child'],
    outcome.filter(Boolean).join(' · '),
  );
}

const newbornDays = 28;
const ageBands: readonly [from: number, band: Wording][] = [
  [12, 'Adolescence'],
  [6, ['Enfance', 'Childhood']],
  [2, ['Petite enfance', 'Early childhood']],
  [0, ['Nourrisson', 'Infant']],
];

export function childAgeBandLabel(dateOfBirth: string, today = localNow()): Wording {
  const birthday = parseDateText(dateOfBirth);
  if (birthday && formatIsoDate(today) <= formatIsoDate(dayFrom(birthday, newbornDays)))
    return ['Nouveau-né', 'Newborn'];
  const years = yearsSince(dateOfBirth, today);
  return ageBands.find(([from]) => years >= from)?.[1] ?? '';
}
