import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const assistantRoutes: Route[] = [
  comingLater('/assistant', 'Assistant IA', 'AI assistant'),
  comingLater('/oncology/assistant', 'Assistant Oncologie', 'Oncology Assistant'),
];
