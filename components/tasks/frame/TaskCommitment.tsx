import type { CommitmentPreFill } from '#core/store/state.ts';
import { type Load, OnDemand } from '#ui/loading/onDemand.tsx';
import { useProject } from '../../projects/useProject.ts';
import { useOpenTask } from '../open/openTask.ts';

/** In which a promise is written down. */
export interface CommitmentComposerProps {
  /** What was written there and not sent is found there again. */
  readonly place: string;
  readonly about: Partial<CommitmentPreFill>;
  readonly placeholder: string;
  readonly onClose: () => void;
}

interface TaskCommitmentProps {
  readonly composer: Load<CommitmentComposerProps>;
  readonly onClose: () => void;
}

/** A new commitment to do the open task, below its form. */
export function TaskCommitment({ composer, onClose }: TaskCommitmentProps) {
  const { openTaskId, taskData } = useOpenTask();
  const project = useProject(taskData.project_id);
  const about = {
    taskId: openTaskId,
    taskName: taskData.title,
    ...(taskData.project_id && { projectId: taskData.project_id }),
    ...(project && { projectName: project.name, projectAcronym: project.acronym }),
  };
  return (
    <div className="flex-none border-t border-line px-6 pt-3 pb-4 max-md:px-3">
      <OnDemand
        load={composer}
        props={{
          place: `task ${openTaskId}`,
          about,
          placeholder: 'What are you committing to? @person !date',
          onClose,
        }}
      />
    </div>
  );
}
