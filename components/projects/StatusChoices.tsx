import { Check } from 'lucide-react';
import { tintOf } from '#core/lib/colors.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

interface StatusChoicesProps {
  readonly 'aria-labelledby': string;
  /** Status values. */
  readonly chosen: readonly string[];
  readonly onToggle: (value: string) => void;
}

/** The company's statuses, of which a project allows some. */
export function StatusChoices({ chosen, onToggle, ...label }: StatusChoicesProps) {
  const { statusLists, dark } = useAppContext().state;
  return (
    <div role="group" {...label} className="flex flex-wrap gap-1.5">
      {statusLists.map(({ value, title, color }) => {
        const isOn = chosen.includes(value);
        return (
          <button
            key={value}
            type="button"
            aria-pressed={isOn}
            className={`inline-flex h-6.5 items-center gap-1 rounded-[6px] px-2.5 text-12 font-medium pointer-coarse:h-9 ${isOn ? '' : 'text-ink-3 ring-1 ring-fill-strong ring-inset'}`}
            style={isOn ? tintOf(color, dark) : undefined}
            onClick={() => onToggle(value)}
          >
            {isOn && <Check className="tlm-i tlm-i-12" />}
            {title}
          </button>
        );
      })}
    </div>
  );
}
