import { expect, test, vi } from 'vitest';
import { openNews } from './open_news';

const { push, openLocations, isPageOnTop, markRead, listTold } = vi.hoisted(() => ({
  push: vi.fn(),
  openLocations: vi.fn(),
  isPageOnTop: vi.fn(() => true),
  markRead: vi.fn(async () => {}),
  listTold: vi.fn(),
}));
vi.mock('../../../core/navigation/page_stack', () => ({
  push,
  currentFullLocation: () => '/consult-now',
  isPageOnTop,
  pageStack: { getState: () => ({ pages: [{}] }) },
}));
vi.mock('./open_locations', () => ({ openLocations }));
vi.mock('./notification_service', () => ({ listTold, NotificationService: { markRead } }));

test('what a push message has told of opens above the list, unless it is found too late or she has gone on', async () => {
  vi.useFakeTimers();
  const row = { id: 'n1', titleKey: 'notifTaskDone', locations: ['/tasks?tab=created'] };
  const sentence = 'La tâche que vous avez confiée est faite.';
  listTold.mockResolvedValue([row]);
  await openNews(sentence);
  expect(push).toHaveBeenCalledWith('/notifications');
  expect([openLocations.mock.calls, markRead.mock.calls]).toEqual([[[row.locations]], [['n1']]]);

  isPageOnTop.mockReturnValueOnce(false);
  await openNews(sentence);
  listTold.mockReturnValueOnce(new Promise((answer) => setTimeout(() => answer([row]), 10_000)));
  const opening = openNews(sentence);
  await vi.advanceTimersByTimeAsync(20_000);
  await opening;
  expect(openLocations).toHaveBeenCalledTimes(1);
  expect(markRead).toHaveBeenCalledTimes(1);
});
