import type { ReactNode } from 'react';
import type { Project } from '#core/records/project.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { DetailsPane } from './details/DetailsPane.tsx';
import { ProjectEditorHeader } from './header/ProjectEditorHeader.tsx';
import { LoadedProject } from './LoadedProject.tsx';
import { useOpenProject } from './openProject.ts';
import { OpenProjectProvider } from './OpenProjectProvider.tsx';
import { SavedMark } from './SavedMark.tsx';

interface ProjectBesideChatProps {
  readonly projectId: Project['id'];
  readonly onClose: () => void;
  /** Stands at the right of the head. */
  readonly wayOut: ReactNode;
  /** The chat. */
  readonly children: ReactNode;
}

/** What a project is, beside its chat. */
export function ProjectBesideChat({ projectId, onClose, wayOut, children }: ProjectBesideChatProps) {
  return (
    <OpenProjectProvider projectId={projectId} embedded onClose={onClose}>
      <div className="relative flex h-full flex-col">
        <SavedMark />
        <div className="flex flex-none items-start border-b border-line pr-2">
          <div className="min-w-0 flex-1">
            <Head />
          </div>
          <span className="pt-3">{wayOut}</span>
        </div>
        <Conflict />
        <div className="flex min-h-0 flex-1">
          {children}
          <div className="tlm-scrollbar @container min-w-0 flex-1 overflow-y-auto">
            <LoadedProject>
              <DetailsPane />
            </LoadedProject>
          </div>
        </div>
      </div>
    </OpenProjectProvider>
  );
}

const Head = () => !useOpenProject().isGone && <ProjectEditorHeader />;
const Conflict = () => <TextConflict conflict={useOpenProject().conflict} />;
