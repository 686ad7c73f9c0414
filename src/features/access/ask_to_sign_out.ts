/**
 * What every button does that signs out. The first page has such a button too, and doesn't wait for the question: that
 * comes to the phone with the lock, so that it is there without a network.
 */
export async function askToSignOut(): Promise<void> {
  const { askAndSignOut } = await import('./sign_out_question');
  await askAndSignOut();
}
