/*
 * Puts the priority and project pickers beside the editable title of the open task. Picking the
 * priority the task already has saves nothing.
 */
import { PriorityPicker } from '../controls/PriorityPicker.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { Choices } from './Choices.tsx';
import { HeaderProject } from './HeaderProject.tsx';
import { HeaderTitle } from './HeaderTitle.tsx';
import { useChangeProject } from './useChangeProject.ts';

/** What the open task is, how urgent, and whose. */
export function TitleLine({ isSmall = false }: { readonly isSmall?: boolean }) {
  const { taskData, handleAutoUpdateTask } = useOpenTask();
  // One function serves both the project picker and the title, so a project chosen in either place
  // passes the same checks before the task moves.
  const changeProject = useChangeProject();
  return (
    <div className="flex min-w-0 flex-1 items-start gap-2.5">
      <span className={`flex flex-none items-center gap-2.5 ${isSmall ? 'h-6' : 'h-7'}`}>
        <Choices>
          <PriorityPicker
            priority={taskData.priority}
            onPick={(picked) => picked !== taskData.priority && void handleAutoUpdateTask('priority', picked)}
          />
          <HeaderProject onProject={changeProject} />
        </Choices>
      </span>
      <HeaderTitle className={isSmall ? 'text-16!' : 'text-20!'} onProject={changeProject} />
    </div>
  );
}
