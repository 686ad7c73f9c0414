import type { DispensedLine, OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import { callAppRpc } from '../../../core/backend/backend';
import { isSureRefusal } from '../../../core/errors/refusal';
import { openPrescriptionByToken } from './opened_prescription';

/** "CHANGED" when somebody else has sold of the line meanwhile: what is on the screen no longer holds. */
export type DispensingOutcome = 'RECORDED' | 'CHANGED';

/**
 * Takes one line of an opened prescription from the stock. After a try without an answer, the next one opens the
 * prescription first: it may have arrived, and nothing leaves the stock twice. After a refusal nothing has left it, and
 * what is gone was sold by somebody else.
 */
export class Dispensing {
  private unanswered: number | null = null;
  /** What is on the screen may no longer hold. */
  hasFailed = false;

  constructor(
    private readonly organisationId: string,
    /** With which the prescription on the screen was opened. */
    private readonly token: string,
    private readonly item: OpenedPrescriptionItem,
  ) {}

  async dispense(line: Omit<DispensedLine, 'item_id'>): Promise<DispensingOutcome> {
    const { organisationId, token, item } = this;
    if (this.unanswered != null) {
      const { items } = await openPrescriptionByToken(organisationId, token);
      const left = items?.find(({ item_id }) => item_id === item.item_id)?.remaining ?? 0;
      const before = item.remaining ?? 0;
      if (left !== before) return isSame(left, before - this.unanswered) ? 'RECORDED' : 'CHANGED';
    }
    this.unanswered = line.quantity;
    try {
      await callAppRpc('dispense_prescription', {
        p_token: token,
        p_org: organisationId,
        p_lines: [{ item_id: item.item_id, ...line }],
      });
    } catch (failure) {
      this.hasFailed = true;
      if (isSureRefusal(failure)) this.unanswered = null;
      throw failure;
    }
    this.unanswered = null;
    return 'RECORDED';
  }
}

/** 0.3 and what is left of 0.4 after 0.1. */
const isSame = (one: number, other: number): boolean => Math.abs(one - other) < 0.0001;
