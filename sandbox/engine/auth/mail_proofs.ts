import { randomBytes, randomInt } from 'node:crypto';
import type { World } from '../world';
import { AuthFailure } from './auth_failure';
import type { MailProof, User } from './tables';

const secondsBetweenMails = 60;
const validHours = 24;

const texts = {
  signup: {
    fr: 'Confirmez votre adresse e-mail pour ouvrir votre compte Tuvela.',
    en: 'Confirm your email address to open your Tuvela account.',
  },
  recovery: {
    fr: 'Choisissez un nouveau mot de passe pour votre compte Tuvela.',
    en: 'Choose a new password for your Tuvela account.',
  },
  email_change: {
    fr: 'Confirmez la nouvelle adresse e-mail de votre compte Tuvela.',
    en: 'Confirm the new email address of your Tuvela account.',
  },
};

interface ProofRequest {
  purpose: MailProof['purpose'];
  codeChallenge: string | null;
  /** Where the application runs that the link opens; on this server when none is given. */
  landing: string | null;
}

/** Mails a link, and six digits that do the same, by which a person proves that an address is theirs. */
export function sendProof(
  world: World,
  user: Readonly<User>,
  { purpose, codeChallenge, landing }: ProofRequest,
): void {
  const { mailProofs } = world.tables;
  if (world.illness?.name === 'no_mails' && world.illness.endsAt > Date.now()) {
    throw new AuthFailure(429, 'over_email_send_rate_limit', 'email rate limit exceeded');
  }
  const earlier = mailProofs.find((proof) => proof.userId === user.id && proof.purpose === purpose);
  if (earlier) {
    const waited = (Date.parse(world.clock.now()) - Date.parse(earlier.sentAt)) / 1000;
    if (waited < secondsBetweenMails) {
      const left = Math.ceil(secondsBetweenMails - waited);
      const message = `For security purposes, you can only request this after ${left} seconds.`;
      throw new AuthFailure(429, 'over_email_send_rate_limit', message);
    }
    mailProofs.remove(earlier.id);
  }

  const code = String(randomInt(1_000_000)).padStart(6, '0');
  const { id } = mailProofs.insert({
    id: randomBytes(28).toString('hex'),
    userId: user.id,
    purpose,
    code,
    codeChallenge,
    sentAt: world.clock.now(),
  });
  // The application opens the link itself, so that it works on any phone and no mail program can use it up.
  const link = `/?${new URLSearchParams({ token_hash: id, type: purpose })}`;
  world.sendMail({
    to: purpose === 'email_change' && user.newEmail ? user.newEmail : user.email,
    text: texts[purpose][user.metadata.locale === 'en' ? 'en' : 'fr'],
    link: landing ? new URL(link, landing).href : link,
    code,
  });
}

/** Uses up a proof and does what it was sent for. */
export function acceptProof(world: World, proof: Readonly<MailProof> | undefined): Readonly<User> {
  const { mailProofs, users } = world.tables;
  const user = users.get(proof?.userId);
  if (!proof || !user || proof.sentAt < world.clock.now({ hours: -validHours })) {
    throw new AuthFailure(403, 'otp_expired', 'Email link is invalid or has expired');
  }
  mailProofs.remove(proof.id);
  const now = world.clock.now();
  return users.update(user.id, {
    emailConfirmedAt: user.emailConfirmedAt ?? now,
    updatedAt: now,
    ...(proof.purpose === 'email_change' && user.newEmail && { email: user.newEmail, newEmail: null }),
  });
}
