/*
 * Checks how answers about vaults are read when their form or success flag alone would mislead,
 * with fetch stubbed to one fixed body and status.
 */
import { expect, test, vi } from 'vitest';
import { getProjectVaults, requestVaultAccess } from './vault.ts';

const answered = (body: object, status = 200) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => Response.json(body, { status })),
  );

// The request_id decides: 409 with request_id 4 counts as sent, 200 with success: false and no
// request_id does not.
test.each([
  [{ request_id: 4 }, 200, true],
  [{ success: false, request_id: 4, error: 'Asked already' }, 200, true],
  [{ request_id: 4, message: 'Asked already' }, 409, true],
  [{ success: false, error: 'Nobody has set up this vault yet.' }, 200, false],
  [{}, 500, false],
])('after the answer %o with HTTP %i, a request for access was sent: %o', async (body, status, success) => {
  vi.spyOn(console, 'error').mockReturnValue();
  answered(body, status);
  expect(await requestVaultAccess('p')).toMatchObject({ success });
});

test('the vaults of all projects may come as a bare list', async () => {
  answered([{ id: 'p', project_id: 'p' }]);
  expect(await getProjectVaults()).toMatchObject({ success: true, data: [{ id: 'p', has_access: false }] });
});
