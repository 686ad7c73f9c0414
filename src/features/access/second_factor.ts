import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../../core/backend/backend';
import { fieldsOf } from '../../core/backend/json_map';
import { keptForOne } from '../../core/offline/kept_for_one';

interface SecondFactor {
  id: string;
  /** What the authenticator application has to learn; nothing when it has learnt it before. */
  enrolment: { uri: string; secret: string } | null;
}

/**
 * The key that is being taken over into the authenticator application. That lies over this one meanwhile, and a phone
 * short of memory drops the page: with another key the code it shows would be wrong.
 */
const begunEnrolment = keptForOne('tuvela.second_factor_key.v1');

async function recallEnrolment(): Promise<SecondFactor | null> {
  const kept = await begunEnrolment.recall();
  if (!kept) return null;
  const { requiredText } = fieldsOf<{ id: string; uri: string; secret: string }>(kept);
  return { id: requiredText('id'), enrolment: { uri: requiredText('uri'), secret: requiredText('secret') } };
}

async function prepareTotpEnrolment(): Promise<SecondFactor> {
  const { mfa } = (await readBackendClient()).auth;
  const listed = await mfa.listFactors();
  if (listed.error) throw listed.error;
  const verified = listed.data.all.find((factor) => factor.status === 'verified');
  if (verified) return { id: verified.id, enrolment: null };
  const begun = await recallEnrolment();
  if (begun && listed.data.all.some(({ id }) => id === begun.id)) return begun;
  for (const { id } of listed.data.all) {
    const { error } = await mfa.unenroll({ factorId: id });
    if (error) throw error;
  }
  const enrolled = await mfa.enroll({ factorType: 'totp' });
  if (enrolled.error) throw enrolled.error;
  const { id, totp } = enrolled.data;
  const { uri, secret } = totp;
  await begunEnrolment.keep({ id, uri, secret }).catch(() => {});
  return { id, enrolment: { uri, secret } };
}

/**
 * Prepared once for each opening of the page: a second enrolment would make the code just scanned worthless. One that
 * was learnt before may have been taken away by an agent since she looked.
 */
export const secondFactorProvider = (opening: number) =>
  queryOptions({
    queryKey: ['second_factor', opening],
    queryFn: prepareTotpEnrolment,
    staleTime: ({ state }) => (state.data?.enrolment === null ? 0 : Number.POSITIVE_INFINITY),
    refetchOnWindowFocus: true,
    gcTime: Number.POSITIVE_INFINITY,
    retry: false,
  });

/** Raises the session to the level of the second factor. */
export async function verifySecondFactor(factorId: string, code: string): Promise<void> {
  const { mfa } = (await readBackendClient()).auth;
  const { error } = await mfa.challengeAndVerify({ factorId, code });
  if (error) throw error;
  await begunEnrolment.forget();
}
