import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import type { Wording } from '../../core/text/wording';

const assistant = lazyPage(async () => (await import('./assistant_page')).AiAssistantScreen);

const aboutCancer: readonly Wording[] = [
  ['Que veut dire un mot de mon compte rendu ?', 'What does a word in my report mean?'],
  ["Aidez-moi à préparer mes questions pour l'oncologue", 'Help me prepare questions for my oncologist'],
  ['Comment gérer la fatigue pendant le traitement ?', 'How can I cope with tiredness during treatment?'],
  ["À quoi sert un bilan d'extension ?", 'What is a staging exam?'],
];

export const assistantRoutes: Route[] = [
  route('/assistant', () => assistant({})),
  route('/oncology/assistant', () =>
    assistant({ title: ['Assistant Oncology', 'Oncology Assistant'], suggestions: aboutCancer }),
  ),
];
