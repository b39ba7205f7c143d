/*
 * Lets a person pick what to link in two steps and hands the result on as text markup. While no
 * project is held in state, the list of projects shows; picking one switches to a task search
 * within it, and going back clears the project again. A task or the project alone both end in the
 * same `onPick`, each already written as a token.
 */
import { ArrowLeft } from 'lucide-react';
import { useMemo, useState } from 'react';
import { commitmentToken } from '#core/lib/commitmentText.ts';
import type { Project } from '#core/records/project.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { pause } from '#ui/loading/pause.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { ProjectLine } from '../../projects/ProjectLine.tsx';
import { ProjectChoice, projectToken } from './LinkPanels.tsx';

interface TaskPanelProps {
  /** Gets the link as the text holds it. */
  readonly onPick: (token: string) => void;
}

/** First the project, then one of its tasks, or the project alone after all. */
export function TaskPanel({ onPick }: TaskPanelProps) {
  const [project, setProject] = useState<Project>();
  if (!project) return <ProjectChoice onPick={setProject} />;
  return <TaskChoice project={project} onBack={() => setProject(undefined)} onPick={onPick} />;
}

interface TaskChoiceProps extends TaskPanelProps {
  readonly project: Project;
  readonly onBack: () => void;
}

function TaskChoice({ project, onBack, onPick }: TaskChoiceProps) {
  const [query, setQuery] = useState('');
  // The key joins project and query, so a change to either one makes a different request. The 200
  // ms pause comes before the call and shares its signal, so a query that is given up during the
  // pause need not reach the service.
  const search = useRequest(`${project.id} ${query}`, async (signal) => {
    await pause(200, signal);
    return loadProjectTasks(project.id, query, undefined, undefined, 1, undefined, undefined, undefined, signal);
  });
  // Until the current query has data, the tasks of the previous answer stay listed.
  const tasks = (search.data ?? search.previous)?.tasks;
  // The empty fallback sits inside the memo; outside it, every render without an answer would
  // build a new array and so new groups.
  const groups = useMemo(() => [{ key: 'found', options: tasks ?? [] }], [tasks]);
  return (
    <>
      <div className="flex items-center gap-2 px-1 py-1 font-medium">
        <button type="button" className="tlm-btn btn-ghost btn-icon btn-sm" aria-label="Back" onClick={onBack}>
          <ArrowLeft className="tlm-i tlm-i-14" />
        </button>
        <ProjectLine project={project} />
        <span className="ml-auto pr-1.5 text-ink-3">{search.isLoading && '...'}</span>
      </div>
      <SearchPicker
        label="Tasks"
        placeholder="Search tasks..."
        emptyText="No tasks found"
        query={query}
        onQuery={setQuery}
        groups={groups}
        request={search}
        none={{ label: 'Just link project', onPick: () => onPick(projectToken(project)) }}
        isChosen={() => false}
        onPick={({ id, title }) => onPick(commitmentToken('#', title, id))}
        height={200}
        focusAfterMs={50}
      >
        {({ title }) => (
          <span className="truncate" title={title}>
            {title}
          </span>
        )}
      </SearchPicker>
    </>
  );
}
