/*
 * Turns the name of a group into a heading, reading it as client and project or as an age,
 * depending on the sort.
 */
import type { Task } from '#core/records/task.ts';
import { SORT_PROJECT, type TaskSortKey } from '#core/tasks/taskSorts.ts';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { useProject } from '../../projects/useProject.ts';

interface GroupHeadingProps {
  /** An age such as "3 days", a client and a project with " - " in between, or what is to stand there. */
  readonly name: string;
  /**
   * Supplies the project for the badge, so it should be typical of the whole group.
   */
  readonly first: Task;
  readonly sortType: TaskSortKey | undefined;
}

export function GroupHeading({ name, first, sortType }: GroupHeadingProps) {
  const project = useProject(first.project_id);
  const age = sortType ? `${name} ago` : name;
  // "Kestrel - Trail finder" gives the client "Kestrel" and the rest ["Trail finder"]. Further
  // separators belong to the project's name and are put back by the join.
  const [client, ...rest] = name.split(' - ');
  return (
    <h3 className="flex h-9 items-center gap-2 bg-canvas pl-8 text-13 max-md:pl-1 font-semibold">
      {sortType === SORT_PROJECT ? (
        <>
          <ProjectBadge project={project ?? UNKNOWN} />
          {client}
          {rest.length > 0 && <span className="font-normal">• {rest.join(' - ')}</span>}
        </>
      ) : (
        age
      )}
    </h3>
  );
}

const UNKNOWN = { name: 'Unknown', acronym: 'Unknown' };
