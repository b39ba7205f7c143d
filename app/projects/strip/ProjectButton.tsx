import { memo } from 'react';
import { useIsGuest } from '#components/people/useIsGuest.ts';
import { getTextColor, lightenColor, readableInk } from '#core/lib/colors.ts';
import { formatClientProjectTitle, shortProjectName } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ProjectButtonProps {
  readonly project: Project;
  readonly isChosen: boolean;
  readonly isTabStop: boolean;
  readonly onChoose: (id: Project['id']) => void;
}

/** A project by its acronym, in its client's colour, with the number of its new tasks. */
export const ProjectButton = memo(function ProjectButton({
  project,
  isChosen,
  isTabStop,
  onChoose,
}: ProjectButtonProps) {
  const isDark = useSelect('dark', (dark) => dark);
  const isGuest = useIsGuest();
  const { id, name, client_name, client_color, status, new_task_count: count } = project;
  const title = formatClientProjectTitle(client_name, name, ' — ') || 'Untitled';
  const color = isGuest ? null : client_color;
  const ground = color ? lightenColor(color, isChosen ? 0 : 0.5, isDark) : undefined;
  const ink = ground && (isChosen ? getTextColor(color) : readableInk(isDark ? 'white' : '#303030', ground));
  const look = ground ? '' : isGuest && isChosen ? 'bg-primary-tint text-primary-ink' : 'bg-fill text-ink-2';
  return (
    <HoverTooltip text={title} className="inline-flex flex-none">
      <button
        type="button"
        className={`tlm-target h-7 max-w-32 min-w-12 rounded-chip px-2.5 text-12 font-semibold tracking-[.02em] ${look} ${ground ? '' : 'outline outline-fill-strong'} ${isChosen ? 'ring-2 ring-primary-ink ring-offset-2 ring-offset-canvas' : ''} ${count > 0 ? 'z-1' : ''} ${status === 'open' ? '' : 'opacity-50'}`}
        style={{ backgroundColor: ground, color: ink }}
        tabIndex={isTabStop ? 0 : -1}
        aria-current={isChosen || undefined}
        onClick={() => onChoose(id)}
      >
        <span className="block truncate">{shortProjectName(project)}</span>
        <span className="sr-only">, {title}</span>
        {count > 0 && (
          <span className="tlm-count absolute -top-1.5 left-[calc(100%-10px)]">
            {count > 9 ? '9+' : count}
            <span className="sr-only"> new</span>
          </span>
        )}
      </button>
    </HoverTooltip>
  );
});
