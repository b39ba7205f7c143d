/*
 * Shows a timer's project as a coloured button that opens the project menu. The title comes from
 * the project list if the project is there, else from the loaded timer; the colour comes from the
 * list alone, with a default. No choice is held here: it goes out through onSelect, and the caller
 * passes the new projectId back in.
 */
import { ChevronDown } from 'lucide-react';
import type { ComponentProps } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ProjectDropdown } from '../../projects/ProjectDropdown.tsx';

/**
 * Handed on to the dropdown as they come, apart from className, which is added to the button's own
 * classes.
 */
type ChoiceProps = Pick<
  ComponentProps<typeof ProjectDropdown>,
  'ref' | 'id' | 'className' | 'onSelect' | 'activeOnly' | 'onActiveToggle'
>;

interface TimerProjectButtonProps extends ChoiceProps {
  readonly projectId: Timer['project_id'];
  /** The loaded timer, which names a project that is not in the list. */
  readonly timer?: Pick<Timer, 'project_id' | 'project_name' | 'client_name'>;
  /** A longer title is cut. */
  readonly mostLetters: number;
}

/** The project of a timer in its client's colour; opens the menu to choose another one. */
export function TimerProjectButton({
  projectId,
  timer,
  mostLetters,
  className = '',
  ...choice
}: TimerProjectButtonProps) {
  const { projects } = useAppContext().state;
  const project = projects.find(({ id }) => sameId(id, projectId));
  // The timer's names count only while it belongs to the project shown. After another choice they
  // would put the old project's names on the new one, so the title falls back to "Select Project".
  const names = project
    ? [project.client_name, project.name]
    : timer && sameId(timer.project_id, projectId)
      ? [timer.client_name, timer.project_name]
      : [];
  const title = formatClientProjectTitle(names[0], names[1]) || 'Select Project';
  const color = project?.client_color || DEFAULT_CLIENT_COLOR;

  // The caller's props are spread first, so those after them win. The aria-label keeps the whole
  // title while the visible one is cut: with mostLetters 5, "Website" reads "Websi...".
  return (
    <ProjectDropdown
      {...choice}
      selectedProjectId={projectId}
      aria-label={`Project: ${title}`}
      title={title}
      className={`tlm-target inline-flex min-w-0 items-center gap-1.5 font-semibold ${className}`}
      style={{ backgroundColor: color, color: getTextColor(color) }}
    >
      <span className="truncate">{title.length > mostLetters ? `${title.slice(0, mostLetters)}...` : title}</span>
      <ChevronDown className="tlm-i tlm-i-14 flex-none" />
    </ProjectDropdown>
  );
}
