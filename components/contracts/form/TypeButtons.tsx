import type { CSSProperties } from 'react';
import { CONTRACT_TYPE_ORDER, contractTypeColor, contractTypeLabel } from '#core/contracts/contractTypes.ts';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import type { ContractType } from '#core/records/contract.ts';
import { useSelect } from '#core/store/useAppContext.ts';

interface TypeButtonsProps {
  readonly value: ContractType;
  readonly onChange: (type: ContractType) => void;
}

export function TypeButtons({ value, onChange }: TypeButtonsProps) {
  const isDark = useSelect('dark', (dark) => dark);
  return (
    <div className="flex flex-wrap gap-1">
      {CONTRACT_TYPE_ORDER.map((type) => {
        const color = contractTypeColor(type);
        const ground = lightenColor(color, 0.86, isDark);
        const isCurrent = type === value;
        return (
          <button
            key={type}
            type="button"
            aria-pressed={isCurrent}
            className={`h-8 rounded-control bg-(--tint) px-2.5 text-12 whitespace-nowrap text-(--tint-ink) pointer-coarse:h-10 ${isCurrent ? 'font-semibold ring-[1.5px] ring-current ring-offset-2 ring-offset-surface' : 'font-medium'}`}
            style={{ '--tint': ground, '--tint-ink': readableInk(color, ground) } as CSSProperties}
            onClick={() => onChange(type)}
          >
            {contractTypeLabel(type)}
          </button>
        );
      })}
    </div>
  );
}
