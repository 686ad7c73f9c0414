import type { Tables } from '../../tables';
import type { User } from './tables';

/** A user as the authentication service describes them. */
export function userAnswer(tables: Tables, user: Readonly<User>): object {
  const { id, email, emailConfirmedAt, createdAt, updatedAt, lastSignInAt } = user;
  const factors = tables.factors
    .where((factor) => factor.userId === id)
    .map((factor) => ({
      id: factor.id,
      friendly_name: factor.friendlyName,
      factor_type: 'totp',
      status: factor.verified ? 'verified' : 'unverified',
      created_at: factor.createdAt,
      updated_at: factor.updatedAt,
    }));
  return {
    id,
    aud: 'authenticated',
    role: 'authenticated',
    email,
    ...(emailConfirmedAt && { email_confirmed_at: emailConfirmedAt, confirmed_at: emailConfirmedAt }),
    ...(user.mailedAt?.signup && { confirmation_sent_at: user.mailedAt.signup }),
    ...(user.mailedAt?.recovery && { recovery_sent_at: user.mailedAt.recovery }),
    ...(user.newEmail && { new_email: user.newEmail, email_change_sent_at: user.mailedAt?.email_change }),
    ...(lastSignInAt && { last_sign_in_at: lastSignInAt }),
    phone: '',
    app_metadata: { provider: 'email', providers: ['email'] },
    user_metadata: {
      ...user.metadata,
      email,
      email_verified: emailConfirmedAt !== null,
      phone_verified: false,
      sub: id,
    },
    identities: [
      {
        identity_id: id,
        id,
        user_id: id,
        identity_data: { sub: id, email, email_verified: emailConfirmedAt !== null },
        provider: 'email',
        last_sign_in_at: lastSignInAt ?? createdAt,
        created_at: createdAt,
        updated_at: updatedAt,
        email,
      },
    ],
    ...(factors.length > 0 && { factors }),
    created_at: createdAt,
    updated_at: updatedAt,
    is_anonymous: false,
  };
}
