import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../../core/backend/backend';

interface SecondFactor {
  id: string;
  /** What the authenticator application has to learn; nothing when it has learnt it before. */
  enrolment: { uri: string; secret: string } | null;
}

async function prepareSecondFactor(): Promise<SecondFactor> {
  const { mfa } = (await readBackendClient()).auth;
  const listed = await mfa.listFactors();
  if (listed.error) throw listed.error;
  const verified = listed.data.all.find((factor) => factor.status === 'verified');
  if (verified) return { id: verified.id, enrolment: null };
  for (const { id } of listed.data.all) {
    const { error } = await mfa.unenroll({ factorId: id });
    if (error) throw error;
  }
  const enrolled = await mfa.enroll({ factorType: 'totp' });
  if (enrolled.error) throw enrolled.error;
  const { uri, secret } = enrolled.data.totp;
  return { id: enrolled.data.id, enrolment: { uri, secret } };
}

/** Prepared once for each opening of the page: a second enrolment would make the code just scanned worthless. */
export const secondFactorProvider = (opening: number) =>
  queryOptions({
    queryKey: ['second_factor', opening],
    queryFn: prepareSecondFactor,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    retry: false,
  });

/** Raises the session to the level of the second factor. */
export async function verifySecondFactor(factorId: string, code: string): Promise<void> {
  const { mfa } = (await readBackendClient()).auth;
  const { error } = await mfa.challengeAndVerify({ factorId, code });
  if (error) throw error;
}
