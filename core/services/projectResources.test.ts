/*
 * Checks, with `post` replaced, that `createProjectResource` picks the fields it sends.
 */
import { expect, test, vi } from 'vitest';
import { Requests } from '../api/Requests.ts';
import { createProjectResource } from './projectResources.ts';

test('a new resource is sent without the fields that only its form knows', async () => {
  const post = vi.spyOn(Requests.prototype, 'post').mockResolvedValue({ success: true });
  const entry = { project_id: 'p', url: 'https://demo.test', token: 'uuid', sort_order: 3 };
  await createProjectResource(entry);
  // The `type` comes from the default; `label` and `body` are undefined, which this comparison
  // takes as absent.
  const sent = { project_id: 'p', url: 'https://demo.test', type: 'link' };
  expect(post).toHaveBeenCalledWith('project-resources', sent, expect.anything());
});
