import { expect, test, vi } from 'vitest';
import { openNews } from './open_news';

const { goToBeside, returnTo, markRead, listTold } = vi.hoisted(() => ({
  goToBeside: vi.fn(),
  returnTo: vi.fn(),
  markRead: vi.fn(async () => {}),
  listTold: vi.fn(),
}));
vi.mock('../../../core/navigation/page_stack', () => ({ goToBeside, returnTo }));
vi.mock('./notification_service', () => ({ listTold, NotificationService: { markRead } }));

test('a notification that is found too late leads nowhere, and stays unread', async () => {
  vi.useFakeTimers();
  const row = { id: 'n1', titleKey: 'notifTaskDone', location: '/tasks?tab=created' };
  const sentence = 'La tâche que vous avez confiée est faite.';
  listTold.mockResolvedValueOnce([row]);
  await openNews(sentence);
  expect([returnTo.mock.calls, markRead.mock.calls]).toEqual([[[row.location]], [['n1']]]);

  listTold.mockReturnValueOnce(new Promise((answer) => setTimeout(() => answer([row]), 10_000)));
  const opening = openNews(sentence);
  await vi.advanceTimersByTimeAsync(20_000);
  await opening;
  expect(goToBeside).toHaveBeenCalledWith('/notifications');
  expect(markRead).toHaveBeenCalledTimes(1);
});
