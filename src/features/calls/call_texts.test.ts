import { expect, test } from 'vitest';
import { BackendException } from '../../core/errors/backend_exception';
import { frenchText } from '../../core/text/wording';
import { callFailureText, outcomeText, reachText } from './call_texts';

test.each([
  [{ reach: 'CALLING', elapsed: 19 }, 'Appel en cours…'],
  [{ reach: 'CALLING', elapsed: 20 }, /^Pas encore de réponse du téléphone de Grâce :/],
  [{ reach: 'CALLING', elapsed: 40, status: 'ACCEPTED' as const }, 'Appel en cours…'],
  [{ reach: 'RINGING', elapsed: 40 }, 'Ça sonne…'],
  [{ reach: 'UNREACHABLE', elapsed: 0 }, /^Grâce n'est pas joignable pour le moment/],
  [{ reach: 'BUSY', elapsed: 0 }, 'Occupé : la personne est déjà en ligne'],
])('%o says %s', (reached, text) => {
  const said = frenchText(reachText({ status: 'RINGING', name: 'Grâce', ...reached }));
  expect(said).toEqual(typeof text === 'string' ? text : expect.stringMatching(text));
});

test('a missed call has rung in vain, or its caller has given up', () => {
  expect(frenchText(outcomeText('MISSED', null))).toBe('Pas de réponse');
  expect(frenchText(outcomeText('MISSED', 'CALLER_CANCELLED'))).toBe('Appel terminé');
});

const refusal = (message: string) => ({ name: 'PostgrestError', code: 'P0001', message });

test.each([
  [refusal('NOT_CALL_RECIPIENT'), "Cet appel n'est plus disponible."],
  [refusal('CALL_NOT_FOUND: 17'), "L'appel n'a pas pu démarrer (CALL_NOT_FOUND: 17)."],
  [new BackendException(503, 'CALL_PROVIDER_NOT_CONFIGURED'), /aucun service d'appel n'est configuré/],
  [new BackendException(500, 'HTTP_500'), "L'appel n'a pas pu démarrer (HTTP_500)."],
  [new TypeError('Failed to fetch'), "L'appel n'a pas pu démarrer (pas de connexion)."],
])('%o is told', (failure, text) => {
  const said = frenchText(callFailureText(failure));
  expect(said).toEqual(typeof text === 'string' ? text : expect.stringMatching(text));
});
