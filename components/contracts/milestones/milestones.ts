import { findMoneyError, readAmount } from '#core/lib/money.ts';
import type { ContractType } from '#core/records/contract.ts';
import type { MilestonesForm } from '#core/records/contractForm.ts';

/** A milestone as its row holds it: texts as typed. */
export interface Milestone {
  readonly name: string;
  readonly type: ContractType;
  /** It stays while the type has none, and isn't sent then. */
  readonly amount: string;
  readonly end_date: string;
}

export const BLANK_MILESTONE: Milestone = { name: '', type: 'fixed_price', amount: '', end_date: '' };

/** Those that become contracts. */
export const namedOf = (milestones: readonly Milestone[]) => milestones.filter(({ name }) => name.trim());

const amountOf = ({ type, amount }: Milestone): number | undefined =>
  type === 'at_cost' ? undefined : readAmount(amount);

export const findAmountError = ({ type, amount }: Milestone): string | undefined =>
  type === 'at_cost' ? undefined : findMoneyError(amount);

/** What all of them come to, in dollars; NaN while one can't be read. */
export const totalOf = (milestones: readonly Milestone[]): number =>
  milestones.reduce((sum, milestone) => sum + (amountOf(milestone) ?? 0), 0);

/** Whether one at least can be agreed on as it stands. */
export const hasTerms = (milestones: readonly Milestone[]): boolean =>
  namedOf(milestones).some((milestone) => milestone.type === 'at_cost' || Number(amountOf(milestone)) > 0);

export const toMilestonesForm = (name: string, milestones: readonly Milestone[]): MilestonesForm => ({
  name: name.trim(),
  milestones: namedOf(milestones).map((milestone) => ({
    name: milestone.name.trim(),
    type: milestone.type,
    amount: amountOf(milestone) ?? null,
    rate: null,
    end_date: milestone.end_date || null,
    notes: null,
  })),
});
