import * as projectResources from '../projectResources.ts';
import { json, sends } from './sends.ts';

const link = { project_id: 'project-1', url: 'https://demo.test/?a=1&b=2', label: 'Plan & build', body: '' };
const note = { project_id: 'project-1', url: '', label: 'Plan', body: '<p>Now</p>', type: 'note' } as const;

export const requests = sends(projectResources, {
  createProjectResource: [
    [[link], 'POST project-resources', json({ ...link, type: 'link' })],
    [[note], 'POST project-resources', json(note)],
  ],
  updateProjectResource: [
    [
      [6, { sort_order: 0, is_featured: false, label: 'Plan', body: '', url: 'https://demo.test' }],
      'PUT project-resources/6',
      json({ sort_order: 0, is_featured: false, label: 'Plan', body: '', url: 'https://demo.test' }),
    ],
  ],
  deleteProjectResource: [[[6], 'DELETE project-resources/6']],
  updateProjectFileMeta: [
    [
      [6, { description: 'Old', sort_order: 0, is_featured: true, name: 'plan.pdf' }],
      'PUT project-files/6/meta',
      json({ description: 'Old', sort_order: 0, is_featured: true, name: 'plan.pdf' }),
    ],
  ],
});
