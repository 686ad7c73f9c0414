import type { DispensedLine, OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import { callAppRpc } from '../../../core/backend/backend';
import { openPrescription } from './opened_prescription';

/** "CHANGED" when somebody else has sold of the line meanwhile: what is on the screen no longer holds. */
export type DispensingOutcome = 'RECORDED' | 'CHANGED';

/**
 * Takes one line of an opened prescription from the stock. After a try that has failed, the next one opens the
 * prescription first: the answer alone may have been lost, and nothing leaves the stock twice.
 */
export class Dispensing {
  private tried: number | null = null;

  constructor(
    private readonly organisationId: string,
    /** With which the prescription on the screen was opened. */
    private readonly token: string,
    private readonly item: OpenedPrescriptionItem,
  ) {}

  /** A try has failed, and what is on the screen may no longer hold. */
  get isUncertain(): boolean {
    return this.tried !== null;
  }

  async dispense(line: Omit<DispensedLine, 'item_id'>): Promise<DispensingOutcome> {
    const { organisationId, token, item } = this;
    if (this.tried !== null) {
      const { items } = await openPrescription(organisationId, token);
      const left = items?.find(({ item_id }) => item_id === item.item_id)?.remaining ?? 0;
      const before = item.remaining ?? 0;
      if (left !== before) return isSame(left, before - this.tried) ? 'RECORDED' : 'CHANGED';
    }
    this.tried = line.quantity;
    await callAppRpc('dispense_prescription', {
      p_token: token,
      p_org: organisationId,
      p_lines: [{ item_id: item.item_id, ...line }],
    });
    this.tried = null;
    return 'RECORDED';
  }
}

/** 0.3 and what is left of 0.4 after 0.1. */
const isSame = (one: number, other: number): boolean => Math.abs(one - other) < 0.0001;
