import type { Contract, ContractRate, ContractType } from '#core/records/contract.ts';

export interface PlannedPrice extends ContractRate {
  readonly type: ContractType;
}

/** The prices that begin after today. */
export function plannedPrices({
  type,
  period,
  rate_history: prices,
  rate_effective_date: next,
}: Pick<Contract, 'type' | 'period' | 'rate_history' | 'rate_effective_date'>): readonly PlannedPrice[] {
  const later = prices.slice(1); // the first one holds before its day, too
  const planned = next ? later.filter(({ start_date }) => start_date && start_date >= next) : [];
  return planned.map((price) => ({ ...price, type: price.type ?? type, period: price.period ?? period }));
}
