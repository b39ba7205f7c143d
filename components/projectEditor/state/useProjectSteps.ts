import { useContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { askBeforeLeaving } from '#core/navigation/leavePage.ts';
import { forgetProject } from '#core/projects/forgetProject.ts';
import type { Project } from '#core/records/project.ts';
import { deleteProject, downloadProjectCsv, leaveProject } from '#core/services/projects.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { askToDiscard } from '#ui/dialogs/askToDiscard.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { Busy, OpenProject } from '../openProject.ts';
import { ownChanges } from './ownChanges.ts';
import { projectSaves, saveProject } from './saveProject.ts';

interface Options {
  readonly projectId: Project['id'];
  readonly name: string;
  /** Something is changed that the server doesn't have. */
  readonly isUnsaved: boolean;
  readonly onClose: () => void;
}

type Steps = Pick<OpenProject, 'close' | 'revert' | 'leaveProject' | 'deleteProject' | 'downloadCsv'> & {
  readonly busy: Busy;
};

/** The ways out of a project, and what is done with it as a whole. */
export function useProjectSteps({ projectId, name, isUnsaved, onClose }: Options): Steps {
  const store = useContext(StoreContext)!;
  const [busy, setBusy] = useState<Busy>('');

  // Whatever closes the editor: nothing is left unsaved.
  const saveRest = useEffectEvent(() => {
    if (isUnsaved && store.now().userData) void saveProject(store, projectId, { withDescription: true });
  });
  /** A late answer closes neither another project nor asks about one that nobody sees. */
  const isHere = useRef(false);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
      saveRest();
    };
  }, []);
  // A closing window asks; another page is reached while the rest is saved.
  useLayoutEffect(() => {
    if (!isUnsaved) return undefined;
    return askBeforeLeaving((goOn) => {
      saveRest();
      goOn();
    });
  }, [isUnsaved]);

  const during = async <Result>(word: Busy, work: () => Promise<Result>) => {
    setBusy(word);
    try {
      return await work();
    } finally {
      setBusy('');
    }
  };
  const end = (message: string) => {
    ownChanges.forget(projectId);
    toastSuccess(message);
    forgetProject(store, projectId);
    if (isHere.current) onClose();
  };

  return {
    busy,
    async close() {
      // Whoever doesn't wait for a slow server may go: the rest follows by itself.
      if (!isUnsaved || projectSaves.isSaving(projectId)) return onClose();
      const isSaved = await saveProject(store, projectId, { withDescription: true });
      if (!isHere.current) return undefined;
      if (isSaved) {
        toastSuccess('Update project info successfully.');
        return onClose();
      }
      askToDiscard({
        onConfirm() {
          ownChanges.forget(projectId);
          onClose();
        },
      });
    },
    revert: () => ownChanges.forget(projectId),

    async leaveProject() {
      const isSure = await confirmed({
        title: 'Leave this project?',
        message: 'You will lose access to its tasks, contracts, and chat history.',
        confirmLabel: 'Leave project',
      });
      if (!isSure) return;
      const answer = await during('leaving', () => leaveProject(projectId));
      if (!answer.success) return toastFailure(answer, "Couldn't leave the project.");
      if (!isOwner(store.now().userData)) return end('Leave project successfully.');
      toastSuccess('Leave project successfully.'); // owners see every project
      if (isHere.current) onClose();
    },

    async deleteProject() {
      const isSure = await confirmed({
        title: `Delete “${name}”?`,
        message: "Its tasks, contracts and chats go with it. This can't be undone.",
        confirmLabel: 'Delete project',
      });
      if (!isSure) return;
      const answer = await during('deleting', () => deleteProject(projectId));
      if (answer.success) end('Delete project successfully.');
      else toastFailure(answer, "Couldn't delete the project.");
    },

    async downloadCsv() {
      const isSure = await confirmed({
        title: 'Download tasks as CSV?',
        confirmLabel: 'Download',
        danger: false,
      });
      if (!isSure) return;
      const answer = await downloadProjectCsv(projectId);
      if (!answer.success)
        toastFailure({ ...answer, message: undefined }, "Couldn't download the CSV. Please try again.");
    },
  };
}
