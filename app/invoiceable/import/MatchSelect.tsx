import { CircleHelp } from 'lucide-react';
import { useState } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { IN_PART } from './read/matchNames.ts';

interface MatchSelectProps<Option extends { readonly id: Id }> {
  readonly name: string;
  readonly label: string;
  /** What no choice is called. */
  readonly none: string;
  readonly options: readonly Option[];
  readonly textOf: (option: Option) => string;
  readonly chosen: Option | null;
  /** From 0 to 1, how sure the choice is; none where there is nothing to choose for. */
  readonly confidence: number | undefined;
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
  const look = lookOf(confidence);
  const offered = isUsed ? options : [];
  const isOffered = chosen === null || offered.some(({ id }) => id === chosen.id);
  return (
    <span className="flex items-center gap-1">
      {look === 'unsure' && (
        <span
          title={`${confidence === IN_PART ? 'Only a part of the name fits' : 'Several fit equally well'}. Is this the right one?`}
          className="flex-none text-warning-ink"
        >
          <CircleHelp className="tlm-i tlm-i-14" role="img" aria-label="To be checked" />
        </span>
      )}
      <SelectInput
        size="sm"
        savesAtOnce
        name={name}
        aria-label={label}
        title={chosen ? textOf(chosen) : undefined} // which of two people of one name it is may be cut off
        className={`h-7 py-0! pr-3! pl-2! pointer-coarse:h-9 ${COLORS[look]}`}
        value={String(chosen?.id ?? '')}
        onPointerDown={() => setIsUsed(true)} // before the list opens
        onFocus={() => {
          setIsUsed(true);
          onUse?.();
        }}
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
  open: '',
  wrong: 'not-focus:outline-danger-ink',
  unsure: 'not-focus:outline-warning-ink',
  sure: 'not-focus:outline-success-ink',
} as const;

function lookOf(confidence: number | undefined): keyof typeof COLORS {
  if (confidence === undefined) return 'open';
  if (confidence < 0.4) return 'wrong';
  return confidence < 0.7 ? 'unsure' : 'sure';
}
