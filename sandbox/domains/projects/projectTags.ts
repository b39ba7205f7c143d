import type { Tag } from '#core/records/tag.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { ProjectRow } from './projectRecords.ts';

/** A project's tags from the whole list of their ids, in order. */
export function saveTags({ id: project_id }: ProjectRow, { records, sent }: Call): void {
  if (!Array.isArray(sent.tags)) return;
  const order = sent.tags.map(Number);
  for (const tag of records.tags.filter((row) => row.project_id === project_id)) {
    const place = order.indexOf(tag.id);
    if (place < 0) removeTag(tag, records);
    else change(records.tags, tag, { order: place });
  }
}

/** Takes a tag from its project and from the tasks that carry it. */
export function removeTag(tag: Tag, records: Records): void {
  records.tags = records.tags.filter((row) => row !== tag);
  for (const task of records.tasks.filter(({ tag_ids }) => tag_ids.includes(tag.id))) {
    change(records.tasks, task, { tag_ids: task.tag_ids.filter((id) => id !== tag.id) });
  }
}
