import type { MouseEventHandler, ReactNode } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { formatClientProjectTitle, shortProjectName } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** What a badge reads of a project; only the name has to be there. */
export type BadgeProject = Pick<Project, 'name'> & Partial<Pick<Project, 'acronym' | 'client_name' | 'client_color'>>;

interface ProjectBadgeProps {
  readonly project: BadgeProject | null | undefined;
  readonly size?: keyof typeof SIZES;
  readonly showName?: boolean;
  /** In place of the acronym or initials. */
  readonly label?: string;
  /** Between client and project in the tooltip. */
  readonly separator?: string;
  /** What else the tooltip tells. */
  readonly details?: ReactNode;
  /** Of the chip. */
  readonly className?: string;
  readonly nameClassName?: string;
  /** Makes the whole badge a button. */
  readonly onClick?: MouseEventHandler<HTMLButtonElement>;
}

const SIZES = {
  xs: 'px-1 py-0 text-[9px]',
  sm: '',
  md: 'px-2 text-11',
  lg: 'px-3 py-1 text-12',
};

/** A project's acronym in its client's colour; the tooltip names both. */
export function ProjectBadge({
  project,
  size = 'sm',
  showName = false,
  label: ownLabel,
  separator,
  details,
  className = '',
  nameClassName = '',
  onClick,
}: ProjectBadgeProps) {
  if (!project) return null;
  const { name, client_name } = project;
  const color = project.client_color || DEFAULT_CLIENT_COLOR;
  const label = ownLabel ?? shortProjectName(project);
  const title = formatClientProjectTitle(client_name, name, separator);

  const content = (
    <>
      <HoverTooltip
        text={
          <>
            {title}
            {details}
          </>
        }
        className="inline-flex flex-none"
      >
        <span
          className={`tlm-project block max-w-[8em] truncate text-center ${SIZES[size]} ${className}`}
          style={{ backgroundColor: color, color: getTextColor(color) }}
        >
          {label}
        </span>
      </HoverTooltip>
      {showName && <span className={`truncate ${nameClassName}`}>{name}</span>}
    </>
  );
  const layout = `inline-flex items-center align-middle ${showName ? 'max-w-full min-w-0 gap-2' : 'flex-none'}`;
  if (!onClick) return <span className={layout}>{content}</span>;
  return (
    <button
      type="button"
      className={`tlm-target rounded-chip ${layout}`}
      aria-label={showName ? undefined : `${label}, ${title}`}
      onClick={onClick}
    >
      {content}
    </button>
  );
}
