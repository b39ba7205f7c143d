import type { Project } from '#core/records/project.ts';
import { Unavailable } from '#ui/loading/Unavailable.tsx';
import { UnsentWords } from '../tasks/frame/UnsentWords.tsx';

interface GoneProjectProps {
  readonly projectId: Project['id'];
  readonly onClose: () => void;
}

/** Stands where a project would, with what the person has written there. */
export const GoneProject = ({ projectId, onClose }: GoneProjectProps) => (
  <Unavailable
    title="This project is no longer available."
    text="It may have been deleted, or you may have been taken out of it."
    isOutOfReach
    onClose={onClose}
  >
    <UnsentWords subjectId={projectId} />
  </Unavailable>
);
