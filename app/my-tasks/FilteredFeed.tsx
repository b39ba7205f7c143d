/*
 * Puts two filters on top of the feed: tasks that wait for the person, and tasks saved for later.
 * The state of both is kept here, while the buttons are passed down as `tools` for the feed to
 * place. They are independent, so both can be on at once.
 */
import { Bookmark, Hourglass } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { FeedView } from './feed/FeedView.tsx';
import type { MyTasksViewProps } from './useMyTasks.ts';
import { useWaitingTasks } from './useWaitingTasks.ts';

/** The feed, or what of it waits for the person or was put off by them. */
export function FilteredFeed({ pages, projectIds }: MyTasksViewProps) {
  const [isWaitingOnMe, setIsWaitingOnMe] = useState(false);
  const [isLaterOnly, setIsLaterOnly] = useState(false);
  // Fetched whether or not the filter is on, because the badge shows the count beforehand.
  const waiting = useWaitingTasks();
  const me = useSelect('userData', (user) => user?.companyUser.id);
  // The rows may belong to several people, so the person's own are picked out: of three rows with
  // `later_at`, two of them their own, the badge shows 2.
  const laterCount = useSelect(
    'taskUsers',
    (rows) => rows.filter((row) => row.later_at && sameId(row.company_user_id, me)).length,
  );
  const tools = (
    <div role="group" aria-label="Filters" className="flex items-center gap-1">
      <Toggle
        hint="Show only tasks where someone marked you as who they're waiting on"
        isOn={isWaitingOnMe}
        onToggle={setIsWaitingOnMe}
        count={waiting.tasks.length}
      >
        <Hourglass className="tlm-i" />
        Waiting on me
      </Toggle>
      <Toggle
        hint="Show only the tasks you've saved for later"
        isOn={isLaterOnly}
        onToggle={setIsLaterOnly}
        count={laterCount}
      >
        <Bookmark className={`tlm-i ${isLaterOnly ? 'fill-current' : ''}`} />
        Later
      </Toggle>
    </div>
  );
  // `waiting` is passed only while its filter is on; undefined stands for no such filter.
  return (
    <FeedView
      tools={tools}
      pages={pages}
      projectIds={projectIds}
      isWorklist={false}
      waiting={isWaitingOnMe ? waiting : undefined}
      isLaterOnly={isLaterOnly}
    />
  );
}

interface ToggleProps {
  readonly hint: string;
  readonly isOn: boolean;
  readonly onToggle: (isOn: boolean) => void;
  readonly count: number;
  readonly children: ReactNode;
}

/**
 * Keeps no state: it reports the opposite of `isOn` and changes its look once the parent passes
 * the new value. The comparison with 0 matters, since React would print a bare 0.
 */
function Toggle({ hint, isOn, onToggle, count, children }: ToggleProps) {
  return (
    <HoverTooltip text={hint}>
      <button type="button" className="tlm-btn btn-ghost" aria-pressed={isOn} onClick={() => onToggle(!isOn)}>
        {children}
        {count > 0 && <span className="tlm-badge badge-plain">{count}</span>}
      </button>
    </HoverTooltip>
  );
}
