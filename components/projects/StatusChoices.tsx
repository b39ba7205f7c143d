import { Check } from 'lucide-react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import type { StatusRow } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';

interface StatusChoicesProps {
  /** Status values, in the order in which they were chosen. */
  readonly chosen: readonly string[];
  readonly onChange: (chosen: readonly string[]) => void;
  /** Names the group. */
  readonly label: string;
}

/** The company's workflow, of which a project allows a part. */
export function StatusChoices({ chosen, onChange, label }: StatusChoicesProps) {
  const rows = useSelect('statusLists', (all) => all);
  return (
    <div role="group" aria-label={label} className="flex flex-wrap gap-1.5">
      {rows.map((row) => (
        <StatusChoice
          key={row.value}
          row={row}
          isChosen={chosen.includes(row.value)}
          onToggle={(isOn) => onChange(isOn ? [...chosen, row.value] : chosen.filter((value) => value !== row.value))}
        />
      ))}
    </div>
  );
}

interface StatusChoiceProps {
  readonly row: StatusRow;
  readonly isChosen: boolean;
  readonly onToggle: (isOn: boolean) => void;
}

function StatusChoice({ row: { title, color }, isChosen, onToggle }: StatusChoiceProps) {
  const isDark = useSelect('dark', Boolean);
  const ground = lightenColor(color, 0.9, isDark);
  return (
    <button
      type="button"
      aria-pressed={isChosen}
      className={`inline-flex h-6.5 items-center gap-1 rounded-[6px] px-2.5 text-12 font-medium pointer-coarse:h-9 ${isChosen ? '' : 'text-ink-3 ring-1 ring-fill-strong ring-inset hover:text-ink'}`}
      style={isChosen ? { backgroundColor: ground, color: readableInk(color, ground) } : undefined}
      onClick={() => onToggle(!isChosen)}
    >
      {isChosen && <Check className="tlm-i tlm-i-12" />}
      {title}
    </button>
  );
}
