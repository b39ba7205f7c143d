import { useRef, useState } from 'react';
import ProjectEditor from '#components/projectEditor/ProjectEditor.tsx';
import type { ProjectEditorHandle } from '#components/tasks/frame/TaskProjectModal.tsx';
import type { Project } from '#core/records/project.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';

interface EditProjectModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly projectId: Project['id'] | undefined;
}

/** The editor of a project over the page, between the open drawers. */
export default function EditProjectModal({ isOpen, onClose, projectId }: EditProjectModalProps) {
  const editor = useRef<ProjectEditorHandle>(null);
  const [shownId, setShownId] = useState(projectId);
  if (projectId && projectId !== shownId) setShownId(projectId); // while it fades out it shows what it did
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      {shownId && (
        <Dialog
          name="Project"
          isSticky
          hasLongTexts
          backdrop="tlm-between-drawers max-md:p-0"
          className="h-[calc(100dvh-150px)] max-h-none w-[calc(100%-32px)] max-w-[1000px] max-md:h-dvh max-md:w-full max-md:max-w-none max-md:rounded-none"
          onClose={() => (editor.current?.close ?? onClose)()}
        >
          <ProjectEditor key={shownId} projectId={shownId} onClose={onClose} handle={editor} />
        </Dialog>
      )}
    </FadeOut>
  );
}
