/** The service worker has it at hand, a page has to ask for it; none as long as nothing has been installed. */
const readRegistration = async (): Promise<ServiceWorkerRegistration | undefined> =>
  (globalThis as { registration?: ServiceWorkerRegistration }).registration ??
  navigator.serviceWorker?.getRegistration();

/** Takes notifications off the phone's screen: those of a tag, of which only some may be meant, or all. */
export async function closeNotification(
  tag?: string,
  isMeant: (shown: Notification) => boolean = () => true,
): Promise<void> {
  const registration = await readRegistration();
  const shown = (await registration?.getNotifications({ tag })) ?? [];
  for (const notification of shown.filter(isMeant)) notification.close();
}

export interface NotificationButton {
  action: string;
  title: string;
  /** One with a field for an answer; some browsers open none. */
  type?: 'text';
  placeholder?: string;
}

interface ShownNotification extends NotificationOptions {
  /** Browsers show the first two. */
  actions?: NotificationButton[];
  /** Whether one that takes another's place makes itself heard again. */
  renotify?: boolean;
  /** Milliseconds on and off in turn. */
  vibrate?: number[];
}

const looks = { icon: '/icons/icon-192.png', badge: '/badge.png' };

/** Answers whether it is there; a phone may not let the application show any. */
export async function showNotification(title: string, options: ShownNotification): Promise<boolean> {
  const registration = await readRegistration();
  if (!registration || Notification.permission !== 'granted') return false;
  await registration.showNotification(title, { ...looks, ...options });
  return true;
}
