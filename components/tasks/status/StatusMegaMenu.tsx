import { ChevronDown } from 'lucide-react';
import { useRef, useState, type CSSProperties } from 'react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import { resolveStatusRow } from '#core/lib/statuses.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow } from '#core/records/task.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { StatusOptions } from './StatusOptions.tsx';

interface StatusMegaMenuProps {
  readonly status: string | null | undefined;
  /** The company's workflow. */
  readonly statusLists: readonly StatusRow[];
  readonly onSelect: (status: string) => void;
  /** Limits what is offered when it has a status list of its own. */
  readonly taskProject?: Pick<Project, 'status_list'> | null;
  readonly dark?: boolean;
  /** Leaves room at the left, where the caller lays the avatar of whoever changed the status last. */
  readonly hasStatusChangedBy?: boolean;
  /** For deleted tasks. */
  readonly disabled?: boolean;
}

/** Above all overlays, the stack's highest included. */
const LEVEL = 100_000;

/** A task's status; a press opens the company's workflow to choose another. */
export function StatusMegaMenu({
  status,
  statusLists,
  onSelect,
  taskProject,
  dark = false,
  hasStatusChangedBy = false,
  disabled = false,
}: StatusMegaMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const chip = useRef<HTMLButtonElement>(null);
  if (disabled) return <span className="inline-block w-[150px] text-12 text-ink-3">Deleted</span>;

  const current = resolveStatusRow(status, statusLists);
  const title = current?.title ?? 'Select Status';
  const color = current?.color ?? '#ccc';
  const ground = lightenColor(color, 0.9, dark);
  const style = { '--tint': ground, '--tint-ink': readableInk(color, ground) } as CSSProperties;
  const close = () => setIsOpen(false);
  return (
    <>
      <button
        ref={chip}
        type="button"
        className={`tlm-status pointer-coarse:h-10 ${hasStatusChangedBy ? 'pl-7' : ''}`}
        style={style}
        aria-label={`Status: ${title}`}
        aria-haspopup="listbox"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <span title={title}>{title}</span>
        <ChevronDown className="tlm-i tlm-i-14" color={current ? 'currentColor' : color} />
      </button>
      <Dropdown isOpen={isOpen} trigger={chip} onClose={close} level={LEVEL}>
        <StatusOptions
          current={current}
          statuses={statusLists}
          project={taskProject}
          isDark={dark}
          onPick={(picked) => {
            close();
            onSelect(picked);
          }}
        />
      </Dropdown>
    </>
  );
}
