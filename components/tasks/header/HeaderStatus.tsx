/*
 * Shows the status menu of the open task with the avatar of whoever changed the status last, and
 * next to it a button for the job board. Both go through handleChangeStatus, since being on the
 * job board is nothing but the status 'available'. Once the task is deleted, the menu is disabled
 * and the avatar and the button go.
 */
import { useSelect } from '#core/store/useAppContext.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';
import { useHasJobBoard } from '#core/tasks/useHasJobBoard.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useColleague } from '../../people/useColleague.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { useProject } from '../../projects/useProject.ts';
import { useOpenTask } from '../open/openTask.ts';
import { StatusMegaMenu } from '../status/StatusMegaMenu.tsx';

/** The status of the open task, who changed it last, and whether the job board offers it. */
export function HeaderStatus() {
  const { taskData, saved, isDeleted, handleChangeStatus } = useOpenTask();
  // Read for changed_status_by alone; the status shown is that of taskData.
  const record = useEditedTask(saved);
  const statusLists = useSelect('statusLists', (rows) => rows);
  const isDark = useSelect('dark', Boolean);
  const project = useProject(taskData.project_id);
  // Undefined if no colleague is found, and then the menu is told to do without an avatar.
  const changedBy = useColleague(record?.changed_status_by);
  const hasJobBoard = useHasJobBoard();
  // The button turns on this: a listed task goes to 'open', whatever its status was before it was
  // listed, and any other goes to 'available'.
  const isListed = taskData.status === 'available';
  return (
    <>
      <div className="relative w-[150px] flex-none">
        <StatusMegaMenu
          status={taskData.status}
          statusLists={statusLists}
          taskProject={project}
          dark={isDark}
          hasStatusChangedBy={changedBy !== undefined}
          disabled={isDeleted}
          onSelect={(status) => void handleChangeStatus(status)}
        />
        {changedBy && !isDeleted && (
          <span className="absolute inset-y-0 left-2 flex items-center pointer-coarse:pointer-events-none">
            <UserAvatar user={changedBy} size="xs" />
          </span>
        )}
      </div>
      {!isDeleted && hasJobBoard && (
        <HoverTooltip
          text={isListed ? 'Remove from Job Board' : 'List on Job Board (status → available)'}
          className="inline-flex flex-none"
        >
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm text-ink-3"
            onClick={() => void handleChangeStatus(isListed ? 'open' : 'available')}
          >
            {isListed ? '📌 Listed — Remove' : '📌 List on Job Board'}
          </button>
        </HoverTooltip>
      )}
    </>
  );
}
