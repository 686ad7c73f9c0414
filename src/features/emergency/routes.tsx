import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

export const emergencyRequest = lazyPage(
  async () => (await import('./emergency_request_screen')).EmergencyRequestScreen,
);
const responder = lazyPage(
  async () => (await import('./emergency_responder_screen')).EmergencyResponderScreen,
);
const regulation = lazyPage(
  async () => (await import('./emergency_regulation_screen')).EmergencyRegulationScreen,
);

export const emergencyRoutes: Route[] = [
  route('/emergency', ({ query }) =>
    emergencyRequest({ isForChild: query.has('child'), isPregnant: query.has('pregnancy') }),
  ),
  route('/pro/responder', () => responder({}), '/pro'),
  route('/pro/regulation', () => regulation({}), '/pro'),
];
