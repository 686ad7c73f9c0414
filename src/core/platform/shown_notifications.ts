/** The service worker has it at hand, a page has to ask for it; none as long as nothing has been installed. */
export const readRegistration = async (): Promise<ServiceWorkerRegistration | undefined> =>
  (globalThis as { registration?: ServiceWorkerRegistration }).registration ??
  navigator.serviceWorker?.getRegistration();

/** Takes a notification off the phone's screen, if it is there. */
export async function closeNotification(tag: string): Promise<void> {
  const registration = await readRegistration();
  for (const notification of (await registration?.getNotifications({ tag })) ?? []) notification.close();
}

/** Answers whether it is there; a phone may not let the application show any. */
export async function showNotification(title: string, options: NotificationOptions): Promise<boolean> {
  const registration = await readRegistration();
  if (!registration || Notification.permission !== 'granted') return false;
  await registration.showNotification(title, options);
  return true;
}
