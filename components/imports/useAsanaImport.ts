import { useRef, useState } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { Project } from '#core/records/project.ts';
import { uploadAsanaJson } from '#core/services/projects.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { AsanaUpload } from './projects/FileStep.tsx';
import { unclearText } from './useImport.ts';

/** What `ImportProjectsModal` needs to put the tasks of an Asana export into a project: the one that a page shows. */
export function useAsanaImport(projectId: Project['id'] | undefined): Required<AsanaUpload> {
  const isRunning = useRef(false);
  const [asanaLoading, setAsanaLoading] = useState(false);

  async function upload([file]: readonly File[]) {
    if (!projectId || isRunning.current) return;
    if (file?.type !== 'application/json') return toastError('Please select a valid JSON file.');
    isRunning.current = true;
    setAsanaLoading(true);
    const answer = await uploadAsanaJson(file, projectId);
    isRunning.current = false;
    setAsanaLoading(false);
    if (answer.success) toastSuccess(answer.message || 'The tasks from Asana are imported.');
    else if (isUnanswered(answer)) toastFailure({ ...answer, message: unclearText('tasks') }, 'Upload error');
    else toastFailure(answer, 'Upload error');
  }

  return { onImportAsana: projectId ? (files) => void upload(files) : null, asanaLoading };
}
