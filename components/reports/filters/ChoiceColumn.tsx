import { useMemo, type KeyboardEvent, type MouseEvent, type ReactNode } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { FilterCheckbox } from '#ui/forms/FilterCheckbox.tsx';
import { ToggleSwitch } from '#ui/forms/ToggleSwitch.tsx';
import { OptionList, type OptionGroup } from '#ui/lists/OptionList.tsx';
import { useHighlight } from '#ui/lists/useHighlight.ts';
import { ALL, chooseEntry } from './choices.ts';

export type ChoiceKind = 'client' | 'project' | 'user';

export const listId = (kind: ChoiceKind) => `choose_${kind}`;

interface ChoiceColumnProps<Entry extends { readonly id: Id }> {
  readonly kind: ChoiceKind;
  /** "Clients" names the column and its first row, "All Clients". */
  readonly title: string;
  /** Keep the same ones while nothing changes. */
  readonly groups: readonly OptionGroup<Entry>[];
  readonly chosen: readonly string[];
  readonly onChoose: (chosen: readonly string[]) => void;
  readonly isExcluding: boolean;
  readonly onExclude: (isExcluding: boolean) => void;
  readonly isActiveOnly: boolean;
  readonly onActiveOnly: (isActiveOnly: boolean) => void;
  /** Pixels of the list, however few entries it has. */
  readonly height?: number | undefined;
  /** What stands in an entry's row. */
  readonly children: (entry: Entry) => ReactNode;
}

const EVERYTHING = { id: ALL } as const;

/** A list to choose from: a click takes an entry alone, with Ctrl or Cmd held it puts it in or out. */
export function ChoiceColumn<Entry extends { readonly id: Id }>({
  kind,
  title,
  groups,
  chosen,
  onChoose,
  isExcluding,
  onExclude,
  isActiveOnly,
  onActiveOnly,
  height = 300,
  children,
}: ChoiceColumnProps<Entry>) {
  const listed = useMemo(
    (): readonly OptionGroup<Entry | typeof EVERYTHING>[] => [{ key: 'all', options: [EVERYTHING] }, ...groups],
    [groups],
  );
  const ids = useMemo(() => listed.flatMap(({ options }) => options.map(({ id }) => id)), [listed]);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(ids.length, pick);

  function pick(position: number, { ctrlKey, metaKey }: KeyboardEvent | MouseEvent) {
    setHighlighted(position); // where the arrow keys go on from
    onChoose(chooseEntry(chosen, ids[position]!, ctrlKey || metaKey));
  }

  return (
    <fieldset aria-label={title} className="min-w-56 flex-1 snap-start">
      <div className="flex h-11 items-center justify-between border-b border-line px-3">
        <FilterCheckbox id={`check_not_${kind}`} label="Exclude" isChecked={isExcluding} onChange={onExclude} />
        <ToggleSwitch isChecked={isActiveOnly} onToggle={() => onActiveOnly(!isActiveOnly)} text="Active" />
      </div>
      <OptionList
        id={listId(kind)}
        label={title}
        groups={listed}
        isChosen={({ id }) => chosen.includes(String(id))}
        onPick={(_, event, position) => pick(position, event)}
        highlighted={highlighted}
        isMultiple
        height={height}
        className="h-screen p-1 select-none"
        tabIndex={0}
        onKeyDown={onKeyDown}
      >
        {(entry) => (isEverything(entry) ? `All ${title}` : children(entry))}
      </OptionList>
    </fieldset>
  );
}

function isEverything(entry: { readonly id: Id }): entry is typeof EVERYTHING {
  return entry === EVERYTHING;
}
