import { profileViews } from './views';

export const profile = {
  views: [profileViews],
};
