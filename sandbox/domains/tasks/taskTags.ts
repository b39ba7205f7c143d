/*
 * Answers the requests that list, add, rename and delete tags and that set the tags of a task. A
 * single tag is looked up among those of the projects that the person who asks may see, so any
 * other counts as not found. Input is checked before the records change.
 */
import type { Tag } from '#core/records/tag.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { change, nextId } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import { findProject, visibleProjects } from '../projects/projects.ts';
import { removeTag } from '../projects/projectTags.ts';
import { notifyOfTask } from './taskEvents.ts';
import { findTask } from './tasks.ts';

export const taskTags: Routes = {
  'GET tags': {
    for: 'signed-in',
    answer: (call) => ({ tags: visibleTags(call) }),
  },

  'POST tags': {
    for: 'staff',
    needs: ['title', 'project_id'],
    answer(call) {
      const { tags } = call.records;
      const { id: project_id } = findProject(call.sent.project_id, call);
      const title = titleFor({ project_id }, call);
      // The new tag goes last. Orders count from 0, so in a project with three tags it gets 3.
      const tag: Tag = {
        id: nextId(tags),
        title,
        project_id,
        order: tags.filter((row) => row.project_id === project_id).length,
      };
      tags.push(tag);
      return { tag };
    },
  },

  'PUT tags/update/<id>': {
    for: 'staff',
    needs: ['title'],
    answer(call) {
      const tag = findTag(call);
      change(call.records.tags, tag, { title: titleFor(tag, call) });
      return {};
    },
  },

  'DELETE tags/delete/<id>': {
    for: 'staff',
    answer(call) {
      removeTag(findTag(call), call.records);
      return {};
    },
  },

  // The whole list.
  'POST assign-tag/<taskId>': {
    for: 'signed-in',
    answer(call) {
      const { records, path, sent } = call;
      const task = findTask(path.taskId, call);
      // Takes one id, a list or nothing: '7' and ['7', 7, ''] both come to [7]. Without tags the
      // list is empty, which clears the task's tags.
      const tag_ids = [...new Set([sent.tags ?? []].flat().filter(Boolean).map(Number))];
      const known = records.tags.filter((tag) => tag.project_id === task.project_id).map((tag) => tag.id);
      // Text that is no number has become NaN, which matches no tag and ends here, too.
      if (tag_ids.some((id) => !known.includes(id))) throw invalid({ tags: ['The project has no such tag.'] });
      notifyOfTask(change(records.tasks, task, { tag_ids }), call);
      return {};
    },
  },
};

function visibleTags(call: Call): Tag[] {
  const projects = new Set(visibleProjects(call).map(({ id }) => id));
  return call.records.tags.filter((tag) => projects.has(tag.project_id));
}

const findTag = (call: Call) =>
  found(
    visibleTags(call).find(({ id }) => id === Number(call.path.id)),
    'Tag',
  );

/** People find tags by their title. */
function titleFor(tag: Partial<Tag>, { records, sent }: Call): string {
  const title = line(sent.title)!;
  // The tag's own row doesn't count, so "map" can become "Map". A new tag has no id yet and is
  // compared with all of its project.
  const isTaken = records.tags.some(
    (other) =>
      other.id !== tag.id && other.project_id === tag.project_id && other.title.toLowerCase() === title.toLowerCase(),
  );
  if (isTaken) throw invalid({ title: [`The project has a tag "${title}" already.`] });
  return title;
}
