import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { issueReceipt } from './receipts';
import type { PayeeDossier } from './tables';

const payers = ['Sarah', 'Joséphine', 'Félicien'];
const paymentsOfEach = 20;

/** A dossier in each state, and a doctor with more payments than a page shows. */
export function seedPayees({ tables, clock }: World): void {
  const dossier = (id: string, status: PayeeDossier['status'], more: Partial<PayeeDossier> = {}) =>
    tables.payeeDossiers.insert({ extension: null, refused: null, ...more, id, status });
  dossier(seedUserId('DOCTOR'), 'EXTENSION_ACTIVE', { extension: '40718263' });
  dossier(seedUserId('MIDWIFE'), 'VALIDATED');
  dossier(seedId('organisation LABORATORY'), 'TRANSMITTED');
  dossier(seedId('organisation PHARMACY'), 'SUSPENDED', { extension: '40719905' });
  const paramedic = seedUserId('PARAMEDIC');
  const refused = tables.complianceDocuments.find(({ holderId }) => holderId === paramedic);
  dossier(paramedic, 'TRANSMITTED', {
    refused: refused ? { documentId: refused.id, reason: 'Photo illisible' } : null,
  });
  // The nurse's and the ambulances' are being reviewed, and of the hospital's documents one has expired.

  const planCode = 'PRIVATE_DOCTOR_USD';
  const { priceMinor, currency } = tables.subscriptionPlans.mustGet(planCode);
  for (const payer of payers) {
    const { id } = tables.subscriptions.insert({
      id: seedId(`subscription ${payer} ${planCode}`),
      userId: seedDoctorId(payer),
      organisationId: null,
      planCode,
      payeeUserId: seedDoctorId('Annie'),
      followRequestId: null,
      subscribedAt: clock.now({ days: -190 }),
      paidUntil: clock.now({ days: 30 * paymentsOfEach - 190 }),
      autoRenew: false,
    });
    for (let count = paymentsOfEach; count > 0; count -= 1) {
      issueReceipt(tables, {
        id: seedId(`receipt ${id} ${count}`),
        subscriptionId: id,
        amountMinor: priceMinor,
        currency,
        method: null,
        provider: 'KELAPO',
        providerReference: seedId(`payment ${id} ${count}`).slice(0, 8).toUpperCase(),
        issuedAt: clock.now({ days: -9 * count }),
      });
    }
  }
}
