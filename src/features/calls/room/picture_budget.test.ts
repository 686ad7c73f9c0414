import { expect, test } from 'vitest';
import { PictureBudget } from './picture_budget';

const well = { lost: 0.02, delay: 0.3 };
const broken = { lost: 0.3, delay: 0.3 };
const late = { lost: 0, delay: 3 };

test('the picture waits while the voice breaks up, and longer after each vain try', () => {
  const budget = new PictureBudget(60);
  let cameraOn = true;
  const live = (report: typeof well, seconds: number) => {
    for (let second = 0; second < seconds; second += 1) {
      if (budget.look(report, cameraOn)) cameraOn = !budget.isHeldBack;
    }
    return cameraOn;
  };
  expect([live(well, 60), live(broken, 3), live(well, 1), live(broken, 4)]).toEqual([
    true,
    true,
    true,
    false,
  ]);
  expect([live(well, 59), live(well, 1)]).toEqual([false, true]);
  expect([live(late, 4), live(well, 119), live(well, 1)]).toEqual([false, false, true]);
  // Whoever turns it on again isn't told at once of what was before.
  live(broken, 20);
  cameraOn = true;
  expect([live(broken, 6), live(well, 1)]).toEqual([true, true]);
  // Whoever turns the camera off herself stays unseen.
  cameraOn = false;
  expect(live(well, 400)).toBe(false);
});
