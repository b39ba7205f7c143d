import { expect, test, vi } from 'vitest';
import { Requests } from '../api/Requests.ts';
import { reportSupportError } from './supportTickets.ts';

test('a report of an error names no secret', async () => {
  const post = vi.spyOn(Requests.prototype, 'post').mockResolvedValue({ success: true });
  await reportSupportError('/reset-password/s3cret', 'Refused: ?token=s3cret');
  expect(JSON.stringify(post.mock.lastCall)).toMatch(/reset-password.*Refused/);
  expect(JSON.stringify(post.mock.lastCall)).not.toContain('s3cret');
});
