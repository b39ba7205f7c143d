import { Ellipsis, type LucideIcon } from 'lucide-react';
import { Fragment, useLayoutEffect, useRef, useState } from 'react';
import { commitmentPlainText } from '#core/lib/commitmentText.ts';
import type { Commitment } from '#core/records/planning.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';

interface Entry {
  readonly Icon: LucideIcon;
  readonly label: string;
  readonly work: () => void;
  /** What is done cannot be undone. */
  readonly isDanger?: boolean;
}

interface RowMenuProps extends Pick<Commitment, 'description'> {
  /** Also while the pointer is elsewhere. */
  readonly isShown?: boolean;
  /** Takes the focus at first. */
  readonly isFocused?: boolean;
  /** False ones are not for this commitment. */
  readonly entries: readonly (Entry | false)[];
}

const BUTTON =
  'tlm-btn btn-ghost btn-icon btn-sm absolute top-1.5 right-1 bg-surface text-ink-3 group-hover:opacity-100 focus-visible:opacity-100 aria-expanded:opacity-100 pointer-coarse:bg-transparent pointer-coarse:opacity-100';

/** What else can be done with a commitment, in the corner of its row. */
export function RowMenu({ description, isShown = false, isFocused = false, entries }: RowMenuProps) {
  const trigger = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  useLayoutEffect(() => {
    if (isFocused) takeFocus(trigger.current);
  }, [isFocused]);
  useLayoutEffect(() => passFocusOn(trigger.current), []);
  const offered = entries.filter((entry) => entry !== false);
  if (offered.length === 0) return null;
  const label = rowLabel('Actions', commitmentPlainText(description));
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={`${BUTTON} ${isShown ? '' : 'opacity-0'}`}
        aria-label={label}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={(event) => {
          event.stopPropagation();
          setIsOpen(!isOpen);
        }}
      >
        <Ellipsis className="tlm-i tlm-i-14" />
      </button>
      <Dropdown isOpen={isOpen} trigger={trigger} placement="bottom-end" onClose={() => setIsOpen(false)}>
        <Menu label={label}>
          {offered.map(({ Icon, label: name, work, isDanger }, at) => (
            <Fragment key={name}>
              {isDanger && at > 0 && <hr />}
              <button
                type="button"
                role="menuitem"
                className={`tlm-menu-item ${isDanger ? 'is-danger' : ''}`}
                onClick={() => {
                  trigger.current!.focus({ preventScroll: true }); // the work may take the whole row away
                  setIsOpen(false);
                  work();
                }}
              >
                <Icon className="tlm-i" />
                {name}
              </button>
            </Fragment>
          ))}
        </Menu>
      </Dropdown>
    </>
  );
}
