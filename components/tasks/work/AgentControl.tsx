/*
 * Shows a button that starts or stops a coding agent on a task, for company admins on a machine
 * where agents are enabled. While nothing runs, a click opens a menu of modes and picking one
 * starts the session; while an agent runs, the same button stops it. Whether one runs comes from
 * the shared session state, so the button also follows agents started elsewhere.
 */
import { Bot } from 'lucide-react';
import { useId, useRef, useState } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import { MenuItem } from '#ui/overlay/MenuItem.tsx';
import { useClaudeEnabled } from '../../git/useClaudeEnabled.ts';
import { type AgentMode, type AgentTask, useAgentSession } from './useAgentSession.ts';

interface AgentControlProps {
  readonly task: AgentTask;
  /** It stands in the view of the task itself. */
  readonly isTaskOpen?: boolean;
}

/** Has a coding agent of this machine work on a task, for admins who have turned that on. */
export function AgentControl(props: AgentControlProps) {
  const isEnabled = useClaudeEnabled();
  // Both roles are checked: a guest is refused even with an admin's company role. Before the user
  // data is loaded the second comparison fails, so nothing is shown.
  const mayRun = useSelect('userData', (me) => me?.role !== 'guest_user' && me?.companyUser.user_role === 'admin');
  // The button is a component of its own so that its hooks, which subscribe to the desktop
  // program, run just for those who may use it.
  return isEnabled && mayRun && <AgentButton {...props} />;
}

const MODES: readonly (readonly [mode: AgentMode, label: string])[] = [
  ['plan', 'Plan first'],
  ['execute', 'Execute now'],
];

function AgentButton({ task, isTaskOpen = false }: AgentControlProps) {
  const { isRunning, isBusy, start, stop } = useAgentSession(task, isTaskOpen);
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const noteId = useId();
  // The text "Run agent" appears in the task's own view while idle; elsewhere, and while an agent
  // runs, the button is an icon.
  const isNamed = isTaskOpen && !isRunning;
  const label = isRunning ? 'Stop Claude Code session' : 'Run Claude Code on this task';
  return (
    <>
      <HoverTooltip text={label} className="inline-flex">
        <button
          ref={trigger}
          type="button"
          className={`tlm-btn btn-ghost btn-sm ${isNamed ? '' : 'btn-icon'} ${isRunning ? 'is-agent' : isNamed ? 'text-ink-2' : 'text-ink-3'}`}
          aria-label={rowLabel(label, task.title)}
          aria-haspopup={isRunning ? undefined : 'menu'}
          aria-expanded={isRunning ? undefined : isOpen}
          aria-busy={isBusy}
          aria-disabled={isBusy}
          onClick={() => {
            // aria-disabled keeps the button focusable but does not stop clicks, so they are
            // dropped here.
            if (isBusy) return;
            if (isRunning) void stop();
            else setIsOpen(!isOpen);
          }}
        >
          {isBusy ? <Spinner /> : <Bot className="tlm-i tlm-i-14" />}
          {isNamed && <span className="max-sm:hidden">Run agent</span>}
        </button>
      </HoverTooltip>
      <Dropdown isOpen={isOpen} trigger={trigger} className="tlm-menu w-56" onClose={() => setIsOpen(false)}>
        <Menu label="Claude Code" describedBy={noteId}>
          {MODES.map(([mode, text]) => (
            <MenuItem
              key={mode}
              label={text}
              onPick={() => {
                // Closed before the start, which may go on to ask questions in dialogs and takes a
                // while.
                setIsOpen(false);
                void start(mode);
              }}
            />
          ))}
        </Menu>
        <p id={noteId} className="px-2.5 pt-1 pb-1.5 text-11 text-ink-3">
          It follows what the task and its chat say, also what guests wrote
        </p>
      </Dropdown>
    </>
  );
}
