import { ChevronLeft, ChevronRight, Link, UserPlus } from 'lucide-react';
import { useIsGuest } from '#components/people/useIsGuest.ts';
import { getWebUrl } from '#core/lib/links.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { ProjectDescriptionHover } from './ProjectDescriptionHover.tsx';
import { ProjectFiles } from './ProjectFiles.tsx';
import { ProjectMembers } from './ProjectMembers.tsx';

interface ProjectHeaderProps {
  readonly name: Pick<Project, 'name' | 'client_name'>;
  /** With all that the server knows of it; none until it has answered. */
  readonly project: Project | undefined;
  /** Whether the project is still being loaded. */
  readonly isLoading: boolean;
  readonly userFilter: string;
  readonly onFilter: (userFilter: string) => void;
  readonly onEdit: () => void;
  /** Whether there are projects to step to. */
  readonly hasOthers: boolean;
  readonly onPrevious: () => void;
  readonly onNext: () => void;
  readonly onInvite: () => void;
}

/**
 * Which project is in view, what it puts forward and who is in it. On narrow pages the name shares the first line with the
 * steps to the next projects, and all else stands in the second.
 */
export function ProjectHeader({
  name: { name, client_name },
  project,
  isLoading,
  userFilter,
  onFilter,
  onEdit,
  hasOthers,
  onPrevious,
  onNext,
  onInvite,
}: ProjectHeaderProps) {
  const isGuest = useIsGuest();
  const title = formatClientProjectTitle(client_name, name) || 'Untitled';
  return (
    <header className="flex min-h-8.5 items-center gap-x-4 @max-[767px]:grid @max-[767px]:grid-cols-[minmax(0,1fr)_auto] @max-[767px]:gap-x-2">
      <ProjectDescriptionHover project={project}>
        <h1 data-title={name} className="min-w-0 text-20 font-semibold tracking-[-.01em] @max-[767px]:text-16">
          {project || !isLoading ? (
            <button type="button" className="block max-w-full truncate rounded-chip" onClick={onEdit}>
              {title}
            </button>
          ) : (
            <span className="tlm-skeleton block h-8.5 w-92.5 max-w-full" aria-busy="true">
              <span className="sr-only">{title}</span>
            </span>
          )}
        </h1>
      </ProjectDescriptionHover>
      {project && (
        <div className="-my-2 flex max-w-3/5 flex-none items-center gap-4 overflow-x-auto py-2 [scrollbar-width:none] @max-[767px]:order-2 @max-[767px]:my-0 @max-[767px]:max-w-full @max-[767px]:gap-2">
          <ProjectFiles key={project.id} project={project} />
          <ProjectMembers project={project} userFilter={userFilter} onFilter={onFilter} />
        </div>
      )}
      <div className="ml-auto flex flex-none gap-0.5 @max-[767px]:order-1">
        <IconButton size="md" Icon={ChevronLeft} label="Previous" disabled={!hasOthers} onClick={onPrevious} />
        <IconButton size="md" Icon={ChevronRight} label="Next" disabled={!hasOthers} onClick={onNext} />
      </div>
      <div className="-ml-3.5 flex flex-none gap-0.5 @max-[767px]:order-3 @max-[767px]:col-start-2 @max-[767px]:ml-0">
        {!isGuest && <IconButton size="md" Icon={UserPlus} label="Invite Guest" onClick={onInvite} />}
        <IconButton
          size="md"
          Icon={Link}
          label="Copy Link"
          onClick={() => void copyWithToast(getWebUrl(), 'URL copied to clipboard!')}
        />
      </div>
    </header>
  );
}
