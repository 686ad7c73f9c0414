import { readSecure, writeSecure } from './secure_storage';

/**
 * The phone's own check of who holds it: a fingerprint, a face or its screen lock. The browser offers it as a key
 * that answers only to that person. Nothing of it leaves the phone.
 */
const relyingParty = 'Tuvela';
const timeLimit = 60_000;
const es256 = -7;
const rs256 = -257;
/** The bit by which the phone says that it has checked the person, not only that somebody was there. */
const userVerified = 0b100;
const flagsAt = 32;

const keyOf = (owner: string) => `tuvela.biometrics.${owner}` as const;
const newChallenge = () => crypto.getRandomValues(new Uint8Array(32));

export async function isBiometricAvailable(): Promise<boolean> {
  // The key belongs to a domain's name; at a bare address there can't be one.
  if (!('PublicKeyCredential' in window) || /^[\d.]+$|^\[/.test(location.hostname)) return false;
  try {
    return await PublicKeyCredential.isUserVerifyingPlatformAuthenticatorAvailable();
  } catch {
    return false;
  }
}

/** Lets the person show her finger or face for the first time. */
export async function enrolBiometrics(owner: string): Promise<void> {
  const credential = await navigator.credentials.create({
    publicKey: {
      challenge: newChallenge(),
      rp: { name: relyingParty },
      user: { id: new TextEncoder().encode(owner), name: relyingParty, displayName: relyingParty },
      pubKeyCredParams: [es256, rs256].map((alg) => ({ type: 'public-key', alg })),
      authenticatorSelection: {
        authenticatorAttachment: 'platform',
        residentKey: 'discouraged',
        userVerification: 'required',
      },
      timeout: timeLimit,
    },
  });
  if (!credential) throw new Error('The phone made no key');
  await writeSecure(keyOf(owner), credential.id);
}

/** Fails unless the phone has recognised the person who enrolled. */
export async function authenticateWithBiometrics(owner: string): Promise<void> {
  const id = await readSecure(keyOf(owner));
  if (id == null) throw new Error('Nobody has enrolled');
  await untilFocused();
  const credential = await navigator.credentials.get({
    publicKey: {
      challenge: newChallenge(),
      allowCredentials: [{ type: 'public-key', id: decodeId(id), transports: ['internal'] }],
      userVerification: 'required',
      timeout: timeLimit,
    },
  });
  const answer = credential instanceof PublicKeyCredential && credential.response;
  const isVerified =
    answer instanceof AuthenticatorAssertionResponse &&
    ((new Uint8Array(answer.authenticatorData)[flagsAt] ?? 0) & userVerified) !== 0;
  if (!isVerified) throw new Error('The phone has not checked who it is');
}

const decodeId = (id: string) =>
  Uint8Array.from(atob(id.replaceAll('-', '+').replaceAll('_', '/')), (letter) => letter.charCodeAt(0));

/** The browser refuses a page that has just come back and isn't focused yet. */
function untilFocused(): Promise<void> {
  if (document.hasFocus()) return Promise.resolve();
  return new Promise((resolve) => addEventListener('focus', () => resolve(), { once: true }));
}
