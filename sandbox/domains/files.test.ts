/*
 * Uploads two files over HTTP, stops the sandbox and starts another on the same folder, then
 * fetches them again. The snapshot option places the data, and the files land in a folder next to
 * it.
 */
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import type { UploadedFile } from '#core/api/uploads.ts';
import { startSandbox } from '../startSandbox.ts';

it('serves uploaded files under names of its own, after a restart too', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
  try {
    const options = { snapshot: join(folder, 'demo.json') };
    const first = await startSandbox(options);
    const body = new FormData();
    // The name tries to climb out of the folder and has a space and a # that would cut a URL
    // short. It survives only as the displayed name.
    body.append('files', new File(['<svg/>'], '../../map pin #1.svg', { type: 'image/svg+xml' }));
    body.append('files', new File(['Notes'], 'notes.md'));
    const response = await fetch(`${first.url}/tallowmere-api-socket-server/upload`, { method: 'POST', body });
    const [picture, notes] = (await response.json()) as UploadedFile[];
    expect(picture).toMatchObject({
      name: '../../map pin #1.svg',
      type: 'image/svg+xml',
      thumbnail: picture!.file_path,
    });
    expect(notes).toMatchObject({ filename: expect.stringMatching(/notes\.md$/), thumbnail: null });
    await first.close();
    // Nothing may lie outside the files folder, and the uploads alone leave no snapshot behind.
    expect(readdirSync(folder)).toEqual(['files']);

    const second = await startSandbox(options);
    // The second sandbox has to know the content type as well, not just the bytes.
    const served = await fetch(`${second.url}/files/${picture!.file_path}`);
    expect([served.headers.get('content-type'), await served.text()]).toEqual(['image/svg+xml', '<svg/>']);
    // A name that was never given out is not found, even though it ends like that of an uploaded
    // file.
    expect((await fetch(`${second.url}/files/tallowmere-chat-1-notes.md`)).status).toBe(404);
    await second.close();
  } finally {
    // Runs when an expectation fails too, so no temporary folder is left over.
    rmSync(folder, { recursive: true });
  }
});
