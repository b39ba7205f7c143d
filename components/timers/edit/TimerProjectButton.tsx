/*
 * Draws a button with the client's and project's name on the client's colour and opens a project
 * menu from it. The project is looked up by id in the app's state, with the loaded timer as a
 * second source for the names. The parent holds both the selection and the filter for open
 * projects, so this code only reports clicks.
 */
import { ChevronDown } from 'lucide-react';
import { useMemo } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DropdownButton } from '../../overlay/DropdownButton.tsx';
import { ProjectSelectMenu } from '../../projects/ProjectSelectMenu.tsx';

interface TimerProjectButtonProps {
  readonly projectId: Timer['project_id'];
  /** The loaded timer, which names a project that is not in the list. */
  readonly timer: Pick<Timer, 'project_id' | 'project_name' | 'client_name'>;
  readonly onSelect: (project: Project) => void;
  readonly activeOnly: boolean;
  readonly onActiveToggle: () => void;
}

/**
 * A title of 36 characters stays whole; one of 40 is cut to its first 36 plus three dots. The full
 * title remains in the tooltip and the label.
 */
const MOST_LETTERS = 36;

/** The project of a timer in its client's colour; opens the menu to choose another one. */
export function TimerProjectButton({
  projectId,
  timer,
  onSelect,
  activeOnly,
  onActiveToggle,
}: TimerProjectButtonProps) {
  const { projects } = useAppContext().state;
  const offered = useMemo(
    () => (activeOnly ? projects.filter(({ status }) => status === 'open') : projects),
    [projects, activeOnly],
  );
  // Searched in the full list and not in the filtered one, so a project that isn't open keeps its
  // name and colour while the filter is on.
  const project = projects.find(({ id }) => sameId(id, projectId));
  // The timer's names count only while its project is still the selected one. If the timer has
  // project 5 and the selection is now 8, which is not in the list, the names stay empty rather
  // than showing those of 5.
  const names = project
    ? [project.client_name, project.name]
    : sameId(timer.project_id, projectId)
      ? [timer.client_name, timer.project_name]
      : [];
  const title = formatClientProjectTitle(names[0], names[1]) || 'Select Project';
  // An empty colour falls back to the default too, which ?? would let through. The text colour is
  // derived from the result.
  const color = project?.client_color || DEFAULT_CLIENT_COLOR;

  return (
    <DropdownButton
      aria-label={`Project: ${title}`}
      title={title}
      className="ml-2 inline-flex h-7 min-w-0 items-center gap-1.5 rounded-chip pr-2 pl-2.5 text-12 font-semibold"
      style={{ backgroundColor: color, color: getTextColor(color) }}
      panelLabel="Projects"
      panelClassName=""
      isSticky
      panel={(close) => (
        <ProjectSelectMenu
          projects={offered}
          selectedProjectId={projectId}
          onSelect={(chosen) => {
            close();
            onSelect(chosen);
          }}
          onClose={close}
          showActiveToggle
          activeOnly={activeOnly}
          onActiveToggle={onActiveToggle}
        />
      )}
    >
      <span className="truncate">{title.length > MOST_LETTERS ? `${title.slice(0, MOST_LETTERS)}...` : title}</span>
      <ChevronDown className="tlm-i tlm-i-14" />
    </DropdownButton>
  );
}
