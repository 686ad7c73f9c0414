import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';

/** Grâce has talked to the assistant before; nobody else has switched it on. */
export function seedAssistant({ tables, clock }: World): void {
  const patientId = seedId('patient PATIENT');
  tables.aiSelfUses.insert({ id: patientId, enabled: true });
  const ask = (days: number, input: string, fails = false) =>
    tables.aiRequests.insert({
      id: seedId(`question ${input}`),
      patientId,
      task: 'SYMPTOM_STRUCTURING',
      input,
      refusalReason: null,
      askerUserId: null,
      isForCare: false,
      isSeen: true,
      fails,
      createdAt: clock.now({ days }),
    });
  ask(-12, "J'ai de la fièvre et je tousse depuis trois jours.");
  ask(-5, 'Puis-je arrêter mon traitement si je vais mieux ?', true);
  ask(-4, "J'ai mal à la poitrine quand je monte les escaliers.");
}
