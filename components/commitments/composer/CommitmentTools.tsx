/*
 * Shows a row of buttons that each open a panel in one shared dropdown, and a chip for the due
 * date while there is one. At most one panel is open, held as the entry of the button table it
 * belongs to. A pick goes up as a link token or as a date, and then the panel closes. The text and
 * the date themselves belong to the parent, so the chip changes when a new due comes down.
 */
import { AtSign, Building2, Calendar, Folder, Hash, X } from 'lucide-react';
import { useRef, useState } from 'react';
import { formatDue } from '#core/commitments/formatDue.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { DuePanel } from './DuePanel.tsx';
import { ClientPanel, PersonPanel, ProjectPanel } from './LinkPanels.tsx';
import { TaskPanel } from './TaskPanel.tsx';

interface CommitmentToolsProps {
  /** "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss"; empty for none. */
  readonly due: string;
  /**
   * Gets an empty string when the chip's button clears the date.
   */
  readonly onDue: (due: string) => void;
  readonly onLink: (token: string) => void;
}

/**
 * An entry without a Panel opens the date panel, which reports a date through onDue and not a
 * token. The labels also serve as keys, so they have to differ.
 */
const LINKS = [
  { label: 'Mention person (@)', Icon: AtSign, Panel: PersonPanel },
  { label: 'Link project (:)', Icon: Folder, Panel: ProjectPanel },
  { label: 'Link client (;)', Icon: Building2, Panel: ClientPanel },
  { label: 'Link task (#)', Icon: Hash, Panel: TaskPanel },
  { label: 'Set due date (!)', Icon: Calendar, Panel: undefined },
] as const;

/** What can be put into a commitment without knowing its signs, and when it is due. */
export function CommitmentTools({ due, onDue, onLink }: CommitmentToolsProps) {
  // State and not a ref: the dropdown is anchored to this element, and setting it renders again
  // once the element is there.
  const [tools, setTools] = useState<HTMLDivElement | null>(null);
  // One ref for all the buttons; it points to the one pressed last, which the dropdown gets as its
  // trigger.
  const trigger = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState<(typeof LINKS)[number]>();
  const close = () => setOpen(undefined);
  return (
    <div ref={setTools} className="flex h-9 items-center gap-0.5 px-1.5 pointer-coarse:h-11">
      {LINKS.map((link) => {
        const { label, Icon } = link;
        // Compared by identity, which works because the table is made once, outside the component.
        const isOpen = open === link;
        return (
          <HoverTooltip key={label} text={label} className="inline-flex">
            <button
              type="button"
              className={`tlm-btn btn-ghost btn-icon btn-sm ${isOpen ? 'bg-primary-tint text-primary-ink' : 'text-ink-3'}`}
              aria-label={label}
              aria-haspopup="dialog"
              aria-expanded={isOpen}
              onClick={(event) => {
                trigger.current = event.currentTarget;
                // A press on the button of the open panel closes it; on another button it changes
                // panels without a close between.
                setOpen(isOpen ? undefined : link);
              }}
            >
              <Icon className="tlm-i tlm-i-14" />
            </button>
          </HoverTooltip>
        );
      })}
      {due && (
        <span className="tlm-link-chip is-date-link ml-auto py-0.5">
          {formatDue(due, ' ') ?? due}
          <button
            type="button"
            className="tlm-target rounded-full"
            aria-label="Clear due date"
            onClick={() => onDue('')}
          >
            <X className="tlm-i tlm-i-12" />
          </button>
        </span>
      )}
      {open && tools && (
        <Dropdown
          key={open.label}
          isOpen
          label={open.label}
          trigger={trigger}
          anchor={tools}
          className="tlm-menu w-70"
          onClose={close}
        >
          {open.Panel ? (
            <open.Panel
              onPick={(token) => {
                onLink(token);
                close();
              }}
            />
          ) : (
            <DuePanel
              onPick={(date) => {
                onDue(date);
                close();
              }}
            />
          )}
        </Dropdown>
      )}
    </div>
  );
}
