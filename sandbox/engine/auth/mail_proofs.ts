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
  const { mailProofs, users } = world.tables;
  const illness = world.illness && world.illness.endsAt > Date.now() ? world.illness.name : null;
  if (illness === 'no_mails') {
    throw new AuthFailure(429, 'over_email_send_rate_limit', 'email rate limit exceeded');
  }
  if (illness === 'no_mail_server') {
    const kind = { signup: 'confirmation', recovery: 'recovery', email_change: 'email change' }[purpose];
    throw new AuthFailure(500, 'unexpected_failure', `Error sending ${kind} email`);
  }
  const sentAt = world.clock.now();
  const waited = (Date.parse(sentAt) - Date.parse(user.mailedAt?.[purpose] ?? '1970-01-01')) / 1000;
  if (waited < secondsBetweenMails) {
    const left = Math.ceil(secondsBetweenMails - waited);
    const message = `For security purposes, you can only request this after ${left} seconds.`;
    throw new AuthFailure(429, 'over_email_send_rate_limit', message);
  }
  users.update(user.id, { mailedAt: { ...user.mailedAt, [purpose]: sentAt } });
  for (const { id } of mailProofs.where((proof) => proof.userId === user.id && proof.purpose === purpose)) {
    mailProofs.remove(id);
  }

  // Whoever has got into an account can't take it away from the mailbox that it belongs to.
  const addresses = purpose === 'email_change' && user.newEmail ? [user.email, user.newEmail] : [user.email];
  for (const address of addresses) {
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    const secret = randomBytes(28).toString('hex');
    const id = codeChallenge ? `pkce_${secret}` : secret;
    mailProofs.insert({ id, userId: user.id, purpose, address, code, codeChallenge, sentAt });
    // The application opens the link itself, so that it works on any phone and no mail program can use it up.
    const link = `/?${new URLSearchParams({ token_hash: id, type: purpose })}`;
    world.sendMail({
      to: address,
      text: texts[purpose][user.metadata.locale === 'en' ? 'en' : 'fr'],
      link: landing ? new URL(link, landing).href : link,
      code,
    });
  }
}

/** Uses up a proof and does what it was sent for; null while that needs another mailbox as well. */
export function acceptProof(world: World, proof: Readonly<MailProof> | undefined): Readonly<User> | null {
  const { mailProofs, users } = world.tables;
  const user = users.get(proof?.userId);
  // A mailbox that an agent has taken off an account, since it is lost, opens it no more.
  const isHers = proof && [user?.email, user?.newEmail].includes(proof.address);
  if (!proof || !user || !isHers || proof.sentAt < world.clock.now({ hours: -validHours })) {
    throw new AuthFailure(403, 'otp_expired', 'Email link is invalid or has expired');
  }
  mailProofs.remove(proof.id);
  if (mailProofs.find((other) => other.userId === user.id && other.purpose === proof.purpose)) return null;
  const now = world.clock.now();
  return users.update(user.id, {
    emailConfirmedAt: user.emailConfirmedAt ?? now,
    updatedAt: now,
    ...(proof.purpose === 'email_change' && user.newEmail && { email: user.newEmail, newEmail: null }),
  });
}
