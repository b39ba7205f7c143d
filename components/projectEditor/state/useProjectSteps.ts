import { useContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { warnOfEndingItems } from '#core/invoices/warnOfEndingItems.ts';
import { sameId } from '#core/lib/sameId.ts';
import { askBeforeLeaving } from '#core/navigation/leavePage.ts';
import { forgetProject } from '#core/projects/forgetProject.ts';
import { turnOfProject } from '#core/projects/turnOfProject.ts';
import type { Project } from '#core/records/project.ts';
import { deleteProject, downloadProjectCsv, leaveProject } from '#core/services/projects.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { askToDiscard } from '#ui/dialogs/askToDiscard.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import type { Busy, OpenProject } from '../openProject.ts';
import { ownChanges } from './ownChanges.ts';
import { projectRecords } from './projectRecords.ts';
import { projectSaves, saveProject } from './saveProject.ts';
import { uploads } from './uploads.ts';
import { warnBeforeDeleting, warnBeforeLeaving } from './vaultWarnings.ts';

interface Options {
  readonly projectId: Project['id'];
  readonly name: string;
  /** Something is changed that the server doesn't have. */
  readonly isUnsaved: boolean;
  /** Told that the page is left, while what is unsaved is on its way. */
  readonly onLeave: () => void;
  readonly onClose: () => void;
}

type Steps = Pick<OpenProject, 'close' | 'revert' | 'leaveProject' | 'deleteProject' | 'downloadCsv'> & {
  readonly busy: Busy;
};

/** The ways out of a project, and what is done with it as a whole. */
export function useProjectSteps({ projectId, name, isUnsaved, onLeave, onClose }: Options): Steps {
  const store = useContext(StoreContext)!;
  const [busy, setBusy] = useState<Busy>('');
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => void (isOpen.current = false);
  }, []);
  /** Another project may be open where this one was when an answer came. */
  const closeOwn = () => isOpen.current && onClose();

  // Whatever closes the editor: nothing is left unsaved.
  const saveRest = useEffectEvent(() => {
    const isThere = store.now().userData && !projectRecords.isGone(projectId);
    if (isUnsaved && isThere) void saveProject(store, projectId, { withDescription: true });
  });
  useEffect(() => () => saveRest(), []);
  const leave = useEffectEvent(onLeave);
  // A closing window asks; another page is reached while the rest is saved.
  useLayoutEffect(() => {
    if (!isUnsaved) return undefined;
    return askBeforeLeaving((goOn) => {
      saveRest();
      flushSync(() => leave()); // or the dialog around it would ask on the next page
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
  const giveUp = () => {
    ownChanges.forget(projectId);
    uploads.forget(projectId);
  };
  const end = (message: string) => {
    giveUp();
    toastSuccess(message);
    forgetProject(store, projectId);
    closeOwn();
  };

  return {
    busy,
    async close() {
      if (projectRecords.isGone(projectId)) giveUp();
      // What a save under way doesn't have yet follows it, and so do files that are still on their way.
      if (!ownChanges.hasAny(projectId) || projectSaves.isSaving(projectId)) return onClose();
      if (await saveProject(store, projectId, { withDescription: true })) {
        toastSuccess('Update project info successfully.');
        return closeOwn();
      }
      if (!isOpen.current || !ownChanges.hasAny(projectId)) return;
      askToDiscard({
        onConfirm() {
          giveUp();
          closeOwn();
        },
      });
    },
    revert: giveUp,

    async leaveProject() {
      const isSure = await confirmed({
        title: 'Leave this project?',
        message: 'You will lose access to its tasks, contracts, and chat history.',
        warning: warnBeforeLeaving(store, projectId),
        confirmLabel: 'Leave project',
      });
      if (!isSure) return;
      const answer = await during('leaving', async () => {
        // Afterwards it may be too late for what the person has written here.
        const isSaved =
          !ownChanges.hasAny(projectId) || (await saveProject(store, projectId, { withDescription: true }));
        return isSaved ? leaveProject(projectId) : undefined;
      });
      if (!answer) return;
      if (!answer.success) return toastFailure(answer, "Couldn't leave the project.");
      const me = store.now().userData;
      if (!isOwner(me)) return end('Leave project successfully.');
      // Owners see every project.
      projectRecords.change(store, projectId, (now) => ({
        ...now,
        project_users: now.project_users.filter(({ id }) => !sameId(id, me?.companyUser.id)),
      }));
      toastSuccess('Leave project successfully.');
      closeOwn();
    },

    async deleteProject() {
      const isSure = await confirmed({
        title: `Delete “${name}”?`,
        message: "Its tasks, contracts and chats go with it. This can't be undone.",
        warning: Promise.all([
          warnBeforeDeleting(projectId),
          warnOfEndingItems(({ project_id }) => sameId(project_id, projectId)),
        ]).then((warnings) => warnings.filter(Boolean).join(' ')),
        confirmLabel: 'Delete project',
      });
      if (!isSure) return;
      const remove = async () => {
        const answer = await deleteProject(projectId);
        const isDone = answer.success || Number(answer.status) === 404; // a first try may have got no answer
        if (isDone) giveUp(); // before the next save has its turn
        return { ...answer, success: isDone };
      };
      const answer = await during('deleting', () => inOwnTurn(turnOfProject(projectId), remove));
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
