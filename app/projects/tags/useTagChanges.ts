/*
 * Gives the strip its three changes of tags. Renaming and deleting alter the store first, send the
 * request in the tag's own turn, and undo their own part if it is refused. A new tag has no id
 * before the answer, so until then its title waits in `added`, outside the store. Answers may
 * arrive after the user has moved to another project, so the list of tags is checked against the
 * selected project before anything is added to it.
 */
import { useContext, useState } from 'react';
import { createOnce } from '#core/api/createOnce.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { sameId } from '#core/lib/sameId.ts';
import { turnOfProject } from '#core/projects/turnOfProject.ts';
import type { Project } from '#core/records/project.ts';
import type { Tag } from '#core/records/tag.ts';
import type { Task } from '#core/records/task.ts';
import { createTag, deleteTag, getTags, updateTag } from '#core/services/tags.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { addMissing, changeRow } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { patchTasks } from '#core/tasks/patchTask.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/**
 * Changes the tags of a project: at once in its list of tags and on its tasks, then on the server. A refused change is
 * told and taken back alone.
 */
export function useTagChanges(projectId: Project['id']) {
  const store = useContext(StoreContext)!;
  // Made once per mount and bound to the first `projectId`. The component must therefore be
  // mounted anew for another project, as the key in `ProjectTagTabs` does.
  const [create] = useState(() => createTagOnce(projectId));
  /** Titles of new tags that have no id yet. */
  const [added, setAdded] = useState<readonly string[]>([]);
  // Reads the store when called, not when drawn, so it holds true after an `await`.
  const isInView = () => sameId(store.now().selectedProject?.id, projectId);

  return {
    added,

    async add(title: string) {
      setAdded((titles) => [...titles, title]);
      const { answer } = await create(title);
      // Goes on success and on failure alike: the tag itself takes its place, or nothing does.
      setAdded((titles) => titles.filter((other) => other !== title));
      if (!answer.success) toastFailure(answer, `The tag "${title}" couldn't be added. Try again.`);
      else if (isInView()) store.setItemFn('tags', (tags) => addMissing(tags, [answer.tag]));
    },

    async rename(tag: Tag, title: string) {
      // Touches the title only if it is still `from`. When "Map" to "MAP" is refused but the tag
      // has since become "Maps", taking back finds no "MAP" and leaves it.
      const change = (from: string, to: string) =>
        changeTag(store, tag, (tags) => changeRow(tags, tag.id, (one) => (one.title === from ? { title: to } : {})));
      change(tag.title, title);
      // Deleting uses the same turn, so requests for one tag don't overtake each other.
      const answer = await inOwnTurn(`tag ${tag.id}`, () => updateTag(tag.id, title));
      if (answer.success) return;
      change(title, tag.title);
      toastFailure(answer, `The tag "${tag.title}" couldn't be renamed. Try again.`);
    },

    async remove(tag: Tag) {
      // Must be read before the tag is taken off the tasks, since afterwards nothing tells which
      // of them had it.
      const { tasks, openTasks } = store.now();
      const carriers = new Set([...tasks, ...openTasks].filter(carries(tag)).map(({ id }) => id));
      changeTag(store, tag, (tags) => tags.filter(({ id }) => !sameId(id, tag.id)));
      const answer = await inOwnTurn(`tag ${tag.id}`, () => deleteTag(tag.id));
      // Not every failure means that the tag remains: after a 404 it stays deleted.
      if (!isStillThere(answer)) return;
      store.batch(() => {
        if (isInView()) store.setItemFn('tags', (tags) => addMissing(tags, [tag]));
        // Goes by the remembered ids and not by the project in view, so tasks still loaded get
        // their tag back after a change of project.
        patchTasks(store, ({ id, tags }) => (carriers.has(id) ? { tags: addMissing(tags, [tag]) } : undefined));
      });
      toastFailure(answer, `The tag "${tag.title}" couldn't be deleted. Try again.`);
    },
  };
}

/** After a lost answer the next try looks whether the tag is there already. */
const createTagOnce = (projectId: Project['id']) =>
  createOnce(
    (title: string) => inOwnTurn(turnOfProject(projectId), () => createTag(title, projectId)),
    async (_unanswered, wanted) => {
      const answer = await getTags();
      if (!answer.success) return answer;
      const tag = answer.tags.find((one) => sameId(one.project_id, projectId) && isSameTitle(one.title, wanted));
      // Undefined when no tag of this project has the title, as opposed to a failed look, which is
      // returned as the answer.
      return tag && { success: true, tag };
    },
  );

/**
 * Blanks around the title and capitals don't count: " design " is the same as "Design".
 */
export const isSameTitle = (one: string, other: string) => one.trim().toLowerCase() === other.trim().toLowerCase();

/**
 * Takes the tag first and the task second, so that `carries(tag)` can be handed to `filter`.
 */
const carries =
  ({ id }: Tag) =>
  ({ tags }: Task) =>
    tags.some((tag) => sameId(tag.id, id));

/** Changes a tag in the lists that hold it: the project's, and those of its tasks. */
function changeTag(store: AppStore, tag: Tag, change: (tags: readonly Tag[]) => readonly Tag[]): void {
  // One batch, because the strip and the tasks show the same tag and should change together.
  store.batch(() => {
    store.setItemFn('tags', change);
    patchTasks(store, (task) => (carries(tag)(task) ? { tags: change(task.tags) } : undefined));
  });
}
