/*
 * Hands the fields, files, subtasks and people of the open task to its form, together with what
 * changes them. It keeps no state of its own: all comes from the open task's context and goes back
 * there.
 */
import { TaskDetailsFields } from '../details/TaskDetailsFields.tsx';
import { useOpenTask } from '../open/openTask.ts';

/** The form of the open task. */
export function TaskDetailsPane() {
  const task = useOpenTask();
  const { saved, details } = task;
  // The form needs a saved record to be given as `saved`, so placeholders stand here until there
  // is one.
  if (!saved) return <Placeholders />;
  return (
    <div className="tlm-scrollbar h-full overflow-y-auto px-6 pt-5 pb-6 max-md:px-3 max-md:pt-4">
      <TaskDetailsFields
        taskData={task.taskData}
        setTaskData={task.setTaskData}
        files={task.files}
        setFiles={task.setFiles}
        setLoading={task.setLoading}
        onAutoUpdate={task.handleAutoUpdateTask}
        saved={saved}
        subTasks={task.subTasks}
        setSubTasks={task.setSubTasks}
        subTaskLoading={task.subTaskLoading}
        resources={details?.resources}
        goToParentTask={task.goToParentTask}
        projectContracts={task.projectContracts}
        projectUsers={task.projectUsersForTask}
        onAddNewUser={task.onAddNewUser}
        onSaveDescription={task.handleSaveTask}
      />
    </div>
  );
}

/**
 * Three blocks, the middle one 365 pixels high, hold the place of the form.
 */
function Placeholders() {
  return (
    <div role="status" aria-label="Loading the task" className="grid gap-5 px-6 pt-5 max-md:px-3 max-md:pt-4">
      {[65, 365, 65].map((height, at) => (
        <div key={at} className="tlm-skeleton w-[90%]" style={{ height }} />
      ))}
    </div>
  );
}
