import { contractTypeLabel } from '#core/contracts/contractTypes.ts';
import type { ContractType } from '#core/records/contract.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { dayName } from '../dayName.ts';
import type { PlannedPrice } from '../newRate/plannedPrices.ts';
import { ContractField } from './ContractField.tsx';

interface PlannedPricesProps {
  readonly prices: readonly PlannedPrice[];
  /** How the contract is charged today. */
  readonly type: ContractType;
}

/** "$130.00 from February 1", or "Retainer, $1,300.00 / month ($130.00/hr) from February 1" where that changes, too. */
export function PlannedPrices({ prices, type: present }: PlannedPricesProps) {
  const moneyText = useMoneyText();
  const namesTypes = prices.some(({ type }) => type !== present);
  const textOf = ({ type, period, rate, amount }: PlannedPrice) => {
    const hour = moneyText(rate, 'clientRate');
    const fee = `${moneyText(amount, 'clientRate')} / ${period === 'weekly' ? 'week' : 'month'}`;
    const price = type === 'retainer' ? `${fee} (${hour}/hr)` : hour;
    return namesTypes ? `${contractTypeLabel(type)}, ${price}` : price;
  };
  return (
    <ContractField label="Planned" isGroup>
      {() => (
        <ul className="py-1.5">
          {prices.map((price) => (
            <li key={price.id}>
              <span className="tlm-num">{textOf(price)}</span> from {dayName(price.start_date)}
            </li>
          ))}
        </ul>
      )}
    </ContractField>
  );
}
