import type { MouseEventHandler } from 'react';
import type { BadgeProject } from './ProjectBadge.tsx';
import { ProjectLine } from './ProjectLine.tsx';

interface ProjectMenuItemProps {
  readonly project: BadgeProject | null | undefined;
  readonly focused?: boolean;
  readonly showClient?: boolean;
  /** Makes the row a button; leave it out where a list around the rows hears the clicks. */
  readonly onClick?: MouseEventHandler<HTMLButtonElement>;
}

/** A project as a row of a menu or of a list of suggestions. */
export function ProjectMenuItem({ project, focused = false, showClient, onClick }: ProjectMenuItemProps) {
  if (!project) return null;
  const className = `tlm-menu-item ${focused ? 'is-focused' : ''}`;
  const line = <ProjectLine project={project} showClient={showClient} />;
  if (!onClick) return <div className={className}>{line}</div>;
  return (
    <button type="button" className={className} onClick={onClick}>
      {line}
    </button>
  );
}
