import type { LucideIcon } from 'lucide-react';
import { useId, useMemo, useRef, useState, type ReactNode } from 'react';
import { sameId, type Id } from '#core/lib/sameId.ts';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { useHighlight } from '#ui/lists/useHighlight.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';

interface SearchFilterMenuProps<Option extends { readonly id: Id }> {
  readonly label: string;
  readonly Icon: LucideIcon;
  readonly hint: string;
  /** Keep the same list while nothing changes. */
  readonly options: readonly Option[];
  readonly chosen: Id | undefined;
  readonly onPick: (option: Option) => void;
  readonly children: (option: Option) => ReactNode;
}

/** A button that opens what a filter can be set to. */
export function SearchFilterMenu<Option extends { readonly id: Id }>(props: SearchFilterMenuProps<Option>) {
  const { label, Icon, hint, onPick } = props;
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const id = useId();
  const close = () => setIsOpen(false);
  return (
    <>
      <HoverTooltip text={hint} className="flex">
        <button
          ref={trigger}
          type="button"
          className="tlm-btn btn-sm bg-fill text-ink-2 aria-expanded:text-primary-ink aria-expanded:outline aria-expanded:outline-primary-ink"
          aria-haspopup="listbox"
          aria-expanded={isOpen}
          aria-controls={id}
          onClick={() => setIsOpen(!isOpen)}
        >
          <Icon className="tlm-i tlm-i-12" />
          {label}
        </button>
      </HoverTooltip>
      <Dropdown isOpen={isOpen} trigger={trigger} className="tlm-menu w-[260px]" onClose={close}>
        <Options
          {...props}
          id={id}
          onPick={(option) => {
            close();
            onPick(option);
          }}
        />
      </Dropdown>
    </>
  );
}

function Options<Option extends { readonly id: Id }>({
  id,
  label,
  options,
  chosen,
  onPick,
  children,
}: SearchFilterMenuProps<Option> & { readonly id: string }) {
  const groups = useMemo(() => [{ key: label, options }], [label, options]);
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(options.length, (at) => onPick(options[at]!));
  return (
    <OptionList
      ref={takeFocus}
      id={id}
      label={label}
      groups={groups}
      emptyText="Nothing to choose from"
      isChosen={(option) => sameId(option.id, chosen)}
      onPick={onPick}
      highlighted={highlighted}
      onHighlight={setHighlighted}
      height={272}
      tabIndex={0}
      onKeyDown={onKeyDown}
    >
      {children}
    </OptionList>
  );
}
