import { CircleHelp } from 'lucide-react';
import { useState } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';

interface MatchSelectProps<Option extends { readonly id: Id }> {
  readonly name: string;
  readonly label: string;
  /** What no choice is called. */
  readonly none: string;
  readonly options: readonly Option[];
  readonly textOf: (option: Option) => string;
  readonly chosen: Option | null;
  /** From 0 to 1, how sure the choice is. */
  readonly confidence: number;
  readonly onChoose: (option: Option | null) => void;
  /** Before somebody chooses. */
  readonly onUse?: () => void;
}

/** What a name in a file stands for. Hundreds of these have hundreds of options each, which are made on first use. */
export function MatchSelect<Option extends { readonly id: Id }>({
  name,
  label,
  none,
  options,
  textOf,
  chosen,
  confidence,
  onChoose,
  onUse,
}: MatchSelectProps<Option>) {
  const [isUsed, setIsUsed] = useState(false);
  const isUnsure = confidence >= 0.4 && confidence < 0.7;
  const color = isUnsure ? 'warning' : confidence >= 0.7 ? 'success' : 'danger';
  const use = () => {
    setIsUsed(true);
    onUse?.();
  };
  const offered = isUsed ? options : [];
  const isOffered = chosen === null || offered.some(({ id }) => id === chosen.id);
  return (
    <span className="flex items-center gap-1">
      {isUnsure && (
        <span title="Several fit equally well. Is this the right one?" className="flex-none text-warning-ink">
          <CircleHelp className="tlm-i tlm-i-14" role="img" aria-label="To be checked" />
        </span>
      )}
      <SelectInput
        size="sm"
        savesAtOnce
        name={name}
        aria-label={label}
        className={`h-7 px-2! py-0! ${COLORS[color]}`}
        value={String(chosen?.id ?? '')}
        onPointerDown={use}
        onFocus={use}
        onChange={({ target }) => onChoose(options.find(({ id }) => String(id) === target.value) ?? null)}
      >
        <option value="">{none}</option>
        {(isOffered ? offered : [chosen, ...offered]).map((option) => (
          <option key={option.id} value={option.id}>
            {textOf(option)}
          </option>
        ))}
      </SelectInput>
    </span>
  );
}

const COLORS = {
  success: 'not-focus:outline-success-ink',
  warning: 'not-focus:outline-warning-ink',
  danger: 'not-focus:outline-danger-ink',
} as const;
