import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import type { UploadedFile } from '#core/api/uploads.ts';
import type { Task } from '#core/records/task.ts';
import { taskId } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

async function upload({ url }: Sandbox, ...files: readonly File[]): Promise<UploadedFile[]> {
  const body = new FormData();
  for (const file of files) body.append('files', file);
  return (await fetch(`${url}/tallowmere-api-socket-server/upload`, { method: 'POST', body })).json();
}

it('serves uploaded files under names of its own, after a restart too', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'sandbox-'));
  try {
    const options = { snapshot: join(folder, 'demo.json') };
    const first = await startSandbox(options);
    const [picture, notes] = await upload(
      first,
      new File(['<svg/>'], '../../map pin #1.svg', { type: 'image/svg+xml' }),
      new File(['Notes'], 'notes.md'),
    );
    expect(picture).toMatchObject({
      name: '../../map pin #1.svg',
      type: 'image/svg+xml',
      thumbnail: picture!.file_path,
    });
    expect(notes).toMatchObject({ filename: expect.stringMatching(/notes\.md$/), thumbnail: null });
    await first.close();
    expect(readdirSync(folder)).toEqual(['files']);

    const second = await startSandbox(options);
    const served = await fetch(`${second.url}/files/${picture!.file_path}`);
    expect([served.headers.get('content-type'), await served.text()]).toEqual(['image/svg+xml', '<svg/>']);
    expect((await fetch(`${second.url}/files/tallowmere-chat-1-notes.md`)).status).toBe(404);
    await second.close();
  } finally {
    rmSync(folder, { recursive: true });
  }
});

it('opens pictures, video, audio, PDF and plain text in the browser, and gives all else to save', async () => {
  const server = await startSandbox();
  const served = async (name: string) => {
    const [file] = await upload(server, new File(['x'], name));
    const { headers } = await fetch(`${server.url}/files/${file!.file_path}`);
    return ['content-type', 'content-disposition', 'content-security-policy'].map((header) => headers.get(header));
  };
  const policy = "sandbox; default-src 'none'; img-src data:; style-src 'unsafe-inline'";
  for (const [name, ...expected] of [
    ['a.PNG', 'image/png', null, null],
    ['a.mp3', 'audio/mpeg', null, null],
    ['a.pdf', 'application/pdf', null, null],
    ['a.svg', 'image/svg+xml', null, policy],
    ['a.js', 'text/plain; charset=utf-8', null, null],
    ['a.html', 'text/html; charset=utf-8', 'attachment', null],
    ['a.png.xhtml', 'application/octet-stream', 'attachment', null],
  ]) {
    expect(await served(name!), name!).toEqual(expected);
  }
  await server.close();
});

it('lets the team edit a Markdown file, and keeps what was sent before at its address', async () => {
  const server = await startSandbox();
  const [mara, sam] = [await signIn(server, 1), await signIn(server, 6)];
  const [notes] = await upload(server, new File(['# Before'], 'Notes.md'));
  const { name, type, filename } = notes!;
  const attachments = [{ name, type, filename }];
  const { task } = await mara<{ task: Task }>(`PUT tasks/${taskId(7)}`, { attachments });
  expect(task.files).toMatchObject([{ name: 'Notes.md', filename: attachments[0]!.filename }]); // viewers open that
  const request = `file/${task.files[0]!.id}/markdown`;

  expect(await sam(`POST ${request}`, { content: '' })).toMatchObject({ http: 403 });
  await mara(`POST ${request}`, { content: '# After' });
  expect(await sam(`GET ${request}`)).toMatchObject({ content: '# After' });
  expect(await (await fetch(`${server.url}/files/${filename}`)).text()).toBe('# Before');
  await server.close();
});

it('changes what is said of files and links, and takes no address that runs a script', async () => {
  const server = await startSandbox();
  const theo = await signIn(server, 4);
  const resource = (id: number) => server.records.projectResources.find((row) => row.id === id);
  expect(await theo('PUT project-files/3/meta', { description: 'The plan' })).toMatchObject({ http: 200 });
  expect(resource(3)).toMatchObject({ description: 'The plan', instructions: 'The plan', is_featured: true });
  expect(await theo('PUT project-resources/1', { url: 'https://a.example', name: 'New' })).toMatchObject({
    resource: { url: 'https://a.example', filename: 'https://a.example', name: 'New', label: 'New' },
  });
  expect(await theo('PUT project-resources/1', { url: 'javascript:alert(1)' })).toMatchObject({
    http: 422,
    error: expect.any(String),
  });
  expect(resource(1)!.url).toBe('https://a.example');
  await server.close();
});
