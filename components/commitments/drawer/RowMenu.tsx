import { Ellipsis, type LucideIcon } from 'lucide-react';
import { Fragment, useRef, useState } from 'react';
import { commitmentPlainText } from '#core/lib/commitmentText.ts';
import type { Commitment } from '#core/records/planning.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';

interface RowMenuProps extends Pick<Commitment, 'description'> {
  /** Also while the pointer is elsewhere. */
  readonly isShown?: boolean;
  /** "Delete" is the last one. */
  readonly entries: readonly { readonly Icon: LucideIcon; readonly label: string; readonly work: () => void }[];
}

const BUTTON =
  'tlm-btn btn-ghost btn-icon btn-sm absolute top-1.5 right-1 bg-surface text-ink-3 group-hover:opacity-100 focus-visible:opacity-100 aria-expanded:opacity-100 pointer-coarse:bg-transparent pointer-coarse:opacity-100';

/** What else can be done with a commitment, in the corner of its row. */
export function RowMenu({ description, isShown = false, entries }: RowMenuProps) {
  const trigger = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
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
          {entries.map(({ Icon, label: name, work }, at) => {
            const isDelete = at === entries.length - 1;
            return (
              <Fragment key={name}>
                {isDelete && at > 0 && <hr />}
                <button
                  type="button"
                  role="menuitem"
                  className={`tlm-menu-item ${isDelete ? 'is-danger' : ''}`}
                  onClick={() => {
                    setIsOpen(false);
                    work();
                  }}
                >
                  <Icon className="tlm-i" />
                  {name}
                </button>
              </Fragment>
            );
          })}
        </Menu>
      </Dropdown>
    </>
  );
}
