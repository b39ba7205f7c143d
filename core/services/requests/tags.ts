/*
 * Builds the request cases for tags and their assignment to tasks.
 */
import * as tags from '../tags.ts';
import { form, sends } from './sends.ts';

/**
 * An empty list would add no form field, so assignTags sends tags as '' instead.
 */
export const requests = sends(tags, {
  getTags: [[[], 'GET tags']],
  createTag: [[['R & D', 'project-1'], 'POST tags', form({ title: 'R & D', project_id: 'project-1' })]],
  updateTag: [[[3, 'R & D'], 'PUT tags/update/3', form({ title: 'R & D' })]],
  deleteTag: [[[3], 'DELETE tags/delete/3']],
  assignTags: [
    [['task-1', [3, 4]], 'POST assign-tag/task-1', form({ 'tags[]': ['3', '4'] })],
    [['task-1', []], 'POST assign-tag/task-1', form({ tags: '' })],
  ],
});
