import {
  type ComponentProps,
  Fragment,
  type MouseEvent,
  type ReactNode,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { IconButton } from '../forms/IconButton.tsx';
import { rowLabel } from '../lists/rowLabel.ts';
import { Dropdown } from './Dropdown.tsx';
import { Menu } from './Menu.tsx';
import { type MenuEntry, MenuItem } from './MenuItem.tsx';

/** False ones are not offered this time. A rule shows where something stands on either side of it. */
export type MenuEntries = readonly (MenuEntry | 'rule' | false)[];

type Content =
  | { readonly entries: MenuEntries; readonly children?: undefined }
  /** A `Menu` that holds more than entries, or takes work that can wait until it is opened. */
  | { readonly entries?: undefined; readonly children: (close: () => void) => ReactNode };

type MenuButtonProps = Content &
  Pick<ComponentProps<typeof IconButton>, 'ref' | 'Icon' | 'label' | 'tip' | 'subject' | 'size' | 'className'> &
  Pick<ComponentProps<typeof Dropdown>, 'placement'> & {
    /** Stands before the icon: what the menu chooses, or the label itself. */
    readonly text?: string;
    /** The menu's look; one of its own width unless told. */
    readonly menuClassName?: string;
  };

/** A button that opens a menu: what else can be done with a row. There is none where nothing is offered. */
export function MenuButton({
  ref,
  entries,
  children,
  placement = 'bottom-end',
  menuClassName,
  text,
  ...button
}: MenuButtonProps) {
  const trigger = useRef<HTMLButtonElement>(null);
  useImperativeHandle(ref, () => trigger.current!, []);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  const offered = entries && withRules(entries);
  if (offered?.length === 0) return null;
  const opener = {
    ref: trigger,
    'aria-haspopup': 'menu',
    'aria-expanded': isOpen,
    onClick: (event: MouseEvent) => {
      event.stopPropagation(); // the row around it would take the press for its own
      setIsOpen(!isOpen);
    },
  } as const;
  const { Icon, label, subject, className } = button;
  return (
    <>
      {text === undefined ? (
        <IconButton {...button} {...opener} />
      ) : (
        <button
          type="button"
          {...opener}
          className={className}
          aria-label={text === label ? undefined : `${rowLabel(label, subject)} ${text}`}
        >
          {text}
          <Icon className="tlm-i tlm-i-12" />
        </button>
      )}
      <Dropdown isOpen={isOpen} trigger={trigger} placement={placement} className={menuClassName} onClose={close}>
        {offered ? (
          <Menu label={rowLabel(button.label, button.subject)}>
            {offered.map(({ entry, isApart }, at) => (
              <Fragment key={at}>
                {isApart && <hr />}
                <MenuItem
                  {...entry}
                  onPick={() => {
                    trigger.current!.focus({ preventScroll: true }); // what is done may take the whole row away
                    close();
                    entry.onPick?.();
                  }}
                />
              </Fragment>
            ))}
          </Menu>
        ) : (
          children!(close)
        )}
      </Dropdown>
    </>
  );
}

/** What is offered, and whether a rule stands above it. */
function withRules(entries: MenuEntries) {
  const offered: { readonly entry: MenuEntry; readonly isApart: boolean }[] = [];
  let isApart = false;
  for (const entry of entries) {
    if (entry === 'rule') isApart = offered.length > 0;
    else if (entry) {
      offered.push({ entry, isApart });
      isApart = false;
    }
  }
  return offered;
}
