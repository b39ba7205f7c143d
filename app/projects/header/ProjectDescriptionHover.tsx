import { Info } from 'lucide-react';
import type { ReactNode } from 'react';
import { stripHtmlTags } from '#core/lib/html.ts';
import type { Project } from '#core/records/project.ts';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface ProjectDescriptionHoverProps {
  readonly project: Pick<Project, 'name' | 'description'> | undefined;
  readonly children: ReactNode;
}

/** Adds a mark to a project's name that shows its description while the pointer is over it; nothing without one. */
export function ProjectDescriptionHover({ project, children }: ProjectDescriptionHoverProps) {
  return (
    <>
      {children}
      {project && stripHtmlTags(project.description).trim() !== '' && (
        <HoverTooltip
          text={
            <>
              <h2 className="mb-1 text-14 font-semibold">{project.name}</h2>
              <SafeHtml className="tlm-rich-text" html={project.description} />
            </>
          }
          bubbleClassName="max-h-[50dvh] max-w-[min(480px,100vw-16px)] overflow-hidden rounded-card bg-raised p-3 shadow-pop"
          className="-ml-2.5 flex flex-none p-1 text-ink-3 @max-[767px]:hidden"
        >
          <Info role="img" aria-label="Has a description" className="tlm-i tlm-i-14" />
        </HoverTooltip>
      )}
    </>
  );
}
