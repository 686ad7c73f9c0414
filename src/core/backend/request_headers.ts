/** Who asks: the application by its key, and whoever is signed in by her token. */
export const headersOf = (publishableKey: string, token = publishableKey) => ({
  apikey: publishableKey,
  Authorization: `Bearer ${token}`,
});
