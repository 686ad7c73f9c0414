import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/coming_page';

export const accountsRoutes: Route[] = [
  comingLater('/identity/submit', "Pièce d'identité", 'Identity document'),
  comingLater('/mfa', 'Second facteur', 'Second factor'),
  comingLater('/onboarding/profile', 'Mon profil', 'My profile'),
  comingLater('/register-finish', 'Mon dossier', 'My application'),
];
