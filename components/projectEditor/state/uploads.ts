import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Attachment } from '#core/records/attachment.ts';
import type { Project } from '#core/records/project.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { type ChosenFile, chooseFile } from '../../files/upload/chosenFile.ts';
import { withStored } from '../../files/upload/filesToUpload.ts';
import { store } from '../../files/upload/storing.ts';

const NONE: readonly ChosenFile[] = [];

/** Files on their way to the server, by project: they arrive also when the project is closed. */
const underWay = new SharedMap<readonly ChosenFile[]>();
registerPersonalState(underWay.clear);

const of = (projectId: Project['id']) => underWay.now().get(projectId) ?? NONE;

function change(projectId: Project['id'], files: readonly ChosenFile[]): void {
  underWay.set([projectId, files.length > 0 ? files : undefined]);
}

export const uploads = {
  subscribe: underWay.subscribe,
  /** The same list until it changes. */
  of,

  /** Nobody wants the files any more that are still on their way. */
  forget: (projectId: Project['id']) => change(projectId, NONE),

  /** Uploads files of this machine. Gives those that the server has; a failure has been told. */
  async send(projectId: Project['id'], files: Iterable<File>): Promise<readonly Attachment[]> {
    const chosen = Array.from(files, chooseFile);
    change(projectId, [...of(projectId), ...chosen]);
    const stored = await holdWindowFor(
      store(chosen, (answer) => toastFailure(answer, 'File upload failed — please try again.')),
    );
    const listed = of(projectId);
    const wanted = chosen.filter((file) => listed.includes(file));
    change(
      projectId,
      listed.filter((file) => !wanted.includes(file)),
    );
    return withStored(wanted, chosen, stored).filter((file): file is Attachment => !(file instanceof File));
  },
};
