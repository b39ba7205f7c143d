/*
 * Draws the reference to a task as a button that opens it. A reference without a written title
 * becomes a bare icon; one with a title goes to `NamedTask`, which looks up the task and its
 * project to show current names and colours, and falls back on what the message says.
 */
import { SquareArrowOutUpRight } from 'lucide-react';
import type { TaskReference } from '#core/chat/parseLine.ts';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { formatClientProjectTitle, shortProjectName } from '#core/lib/names.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useChat } from '../chatContext.ts';
import { findProject, findProjectByAcronym } from './findProject.ts';
import { useReferencedTask } from './useReferencedTask.ts';

const LONGEST = 30;

/** A task that a message names: opens it. */
export function TaskChip({ id, title: written, acronym, color }: TaskReference) {
  const { openTask } = useChat();
  const onOpen = () => openTask(id);
  // Only undefined counts as no title. The lookup hook sits in `NamedTask`, so a bare icon never
  // runs it.
  if (written === undefined) {
    return (
      <span className="inline-flex h-5 items-center align-top">
        <IconButton Icon={SquareArrowOutUpRight} label="Open task" onClick={onOpen} />
      </span>
    );
  }
  return <NamedTask id={id} written={written} acronym={acronym} color={color} onOpen={onOpen} />;
}

interface NamedTaskProps extends Pick<TaskReference, 'id' | 'acronym' | 'color'> {
  readonly written: string;
  readonly onOpen: () => void;
}

function NamedTask({ id, written, acronym, color, onOpen }: NamedTaskProps) {
  const task = useReferencedTask(id);
  const projectId = task?.project_id;
  // The written acronym goes first. Without one the task's project id is used, and while the task
  // is unknown the empty key finds nothing.
  const project = useSelect('projects', (projects) =>
    acronym ? findProjectByAcronym(projects, acronym) : findProject(projects, String(projectId ?? '')),
  );
  // A renamed task shows its present title.
  const title = task?.title || written;
  // Spreading splits by code points, so the cut can't halve an emoji's surrogate pair. 30 of them
  // stay whole; of 31 the last gives way to the ellipsis.
  const letters = [...title];
  const label = acronym ?? (project ? shortProjectName(project) : '?');
  const ownColor = color?.startsWith('#') ? color : undefined;
  const ground = project?.client_color || ownColor || DEFAULT_CLIENT_COLOR;
  const projectName = project ? formatClientProjectTitle(project.client_name, project.name, ' — ') : label;
  return (
    <button type="button" className="tlm-task-ref" title={title} onClick={onOpen}>
      <HoverTooltip text={projectName} className="inline-flex flex-none">
        <span className="tlm-project" style={{ backgroundColor: ground, color: getTextColor(ground) }}>
          {label}
        </span>
      </HoverTooltip>
      <span className="truncate">{letters.length > LONGEST ? `${letters.slice(0, LONGEST).join('')}…` : title}</span>
    </button>
  );
}
