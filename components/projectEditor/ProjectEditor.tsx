import { useEffect, useImperativeHandle } from 'react';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { useIsWide } from '#ui/hooks/useIsWide.ts';
import { loadEditor } from '../editor/RichTextEditor.tsx';
import type { ProjectEditorProps } from '../tasks/frame/TaskProjectModal.tsx';
import { ProjectEditorHeader } from './header/ProjectEditorHeader.tsx';
import { LoadedProject } from './LoadedProject.tsx';
import { useOpenProject } from './openProject.ts';
import { OpenProjectProvider } from './OpenProjectProvider.tsx';
import { PANES } from './panes.ts';
import { ProjectChat } from './ProjectChat.tsx';
import { SavedMark } from './SavedMark.tsx';
import { tabsFor } from './tabs.ts';

/** A project in full, where it is edited. It fills its host, which is a dialog. */
export default function ProjectEditor({ projectId, onClose, setProjectUnsaved, handle }: ProjectEditorProps) {
  const { isWide, measured } = useIsWide(640);
  return (
    <div ref={measured} className="relative flex h-full min-h-0 flex-col">
      <OpenProjectProvider
        projectId={projectId}
        isNarrow={!isWide}
        onClose={onClose}
        setProjectUnsaved={setProjectUnsaved}
      >
        <SavedMark />
        <Frame handle={handle} />
      </OpenProjectProvider>
    </div>
  );
}

function Frame({ handle }: Pick<ProjectEditorProps, 'handle'>) {
  const { isGone, conflict, close, revert } = useOpenProject();
  useImperativeHandle(handle, () => ({ close, revert }));
  useEffect(() => void loadEditor().catch(() => {}), []); // its place says so when it fails
  return (
    <>
      {!isGone && <ProjectEditorHeader />}
      <TextConflict conflict={conflict} />
      <LoadedProject>
        <Panes />
      </LoadedProject>
    </>
  );
}

/** All stay, with what was typed in them; one of them is shown. */
function Panes() {
  const { tab, isNarrow, isOwner } = useOpenProject();
  const isOnDetails = tab === 'details' || (!isNarrow && tab === 'message');
  const isChatShown = isNarrow ? tab === 'message' : isOnDetails;
  return (
    <div className="flex min-h-0 flex-1">
      {tabsFor(isOwner).map(({ key, label }) => {
        if (key === 'message') return null; // below
        const Content = PANES[key];
        return (
          <div
            key={key}
            role="tabpanel"
            aria-label={label}
            hidden={key === 'details' ? !isOnDetails : key !== tab}
            tabIndex={-1} // gets the focus of a row that goes
            className="tlm-scrollbar @container min-w-0 flex-1 overflow-y-auto outline-none"
          >
            <Content />
          </div>
        );
      })}
      <section
        aria-label="Chat"
        hidden={!isChatShown}
        className={`min-w-0 ${isNarrow ? 'flex-1' : 'w-[min(400px,47%)] flex-none border-l border-line'}`}
      >
        <ProjectChat />
      </section>
    </div>
  );
}
