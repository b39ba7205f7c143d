import { Bookmark, Hourglass } from 'lucide-react';
import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ToolToggle } from '../ToolToggle.tsx';
import type { MyTasksViewProps } from '../useMyTasks.ts';
import { useWaitingTasks } from '../useWaitingTasks.ts';
import { FeedView } from './FeedView.tsx';

/** The feed, or what of it waits for the person or was put off by them. */
export function FilteredFeed({ pages, projectIds }: MyTasksViewProps) {
  const [isWaitingOnMe, setIsWaitingOnMe] = useState(false);
  const [isLaterOnly, setIsLaterOnly] = useState(false);
  const waiting = useWaitingTasks();
  const me = useSelect('userData', (user) => user?.companyUser.id);
  const laterCount = useSelect(
    'taskUsers',
    (rows) => rows.filter((row) => row.later_at && sameId(row.company_user_id, me)).length,
  );
  const tools = (
    <div role="group" aria-label="Filters" className="flex items-center gap-1">
      <ToolToggle
        hint="Show only tasks where someone marked you as who they're waiting on"
        isOn={isWaitingOnMe}
        onToggle={setIsWaitingOnMe}
        count={waiting.tasks.length}
      >
        <Hourglass className="tlm-i" />
        Waiting on me
      </ToolToggle>
      <ToolToggle
        hint="Show only the tasks you've saved for later"
        isOn={isLaterOnly}
        onToggle={setIsLaterOnly}
        count={laterCount}
      >
        <Bookmark className={`tlm-i ${isLaterOnly ? 'fill-current' : ''}`} />
        Later
      </ToolToggle>
    </div>
  );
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
