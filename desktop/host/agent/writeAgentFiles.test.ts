import { readdirSync, symlinkSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { writeAgentFiles } from './writeAgentFiles.ts';

const TOOLS = { command: 'program', args: ['server.cjs'], env: {} };

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  shop = testRepository();
});

const json = (path: string): unknown => JSON.parse(shop.read(path));

test('what people set for their agents stays, and ours is added once, without rights for their own sessions', async () => {
  const rights = '{"model":"a","permissions":{"allow":["WebFetch","Bash"],"deny":["Write"]}}';
  shop.write('.claude/settings.json', rights);
  shop.write('.mcp.json', '{"mcpServers":{"maps":{"command":"maps"},"tallowmere":{"command":"old"}},"more":1}');
  await writeAgentFiles(shop.folder, TOOLS);
  expect(shop.read('.claude/settings.json')).toBe(rights);
  expect(json('.mcp.json')).toEqual({ mcpServers: { maps: { command: 'maps' }, tallowmere: TOOLS }, more: 1 });

  const before = ['.mcp.json', '.git/info/exclude'].map(shop.read);
  await writeAgentFiles(shop.folder, TOOLS);
  expect(['.mcp.json', '.git/info/exclude'].map(shop.read)).toEqual(before);
});

test('a file that cannot be read is begun anew, and kept beside it', async () => {
  shop.write('.mcp.json', '{"mcpServers": {"maps": ');
  await writeAgentFiles(shop.folder, TOOLS);
  expect(json('.mcp.json')).toEqual({ mcpServers: { tallowmere: TOOLS } });
  const [copy] = readdirSync(shop.folder).filter((name) => name.startsWith('.mcp.json.'));
  expect(shop.read(copy!)).toBe('{"mcpServers": {"maps": ');
  expect(shop.git('status', '--porcelain')).toBe('');
});

test.each([
  { where: 'the repository itself', folder: '.' },
  { where: 'a folder in it', folder: 'ä [b]/web' },
  { where: 'another work tree of it', folder: '../second' },
])('nobody commits them by mistake: $where', async ({ folder }) => {
  shop.git('worktree', 'add', '--quiet', '../second');
  shop.write('.git/info/exclude', 'drafts'); // without an end of line
  shop.write(`${folder}/kept.txt`, '');
  await writeAgentFiles(join(shop.folder, folder), TOOLS);
  expect(shop.git('-C', folder, 'ls-files', '--others', '--exclude-standard')).toBe('kept.txt');
  expect(shop.read('.git/info/exclude')).toMatch(/^drafts\n/);
});

test.each(['../other/theirs.json', '../other/missing.json', '.git/config'])(
  'nothing is read or written through a link out of the repository: to %s',
  async (to) => {
    shop.write('../other/theirs.json', 'theirs');
    symlinkSync(to, join(shop.folder, '.mcp.json'));
    const before = [shop.read('.git/info/exclude'), readdirSync(shop.folder)];
    await expect(writeAgentFiles(shop.folder, TOOLS)).rejects.toThrow(
      `${join(shop.folder, '.mcp.json')} is a link that leads out of the repository`,
    );
    expect([shop.read('.git/info/exclude'), readdirSync(shop.folder)]).toEqual(before);
    expect(readdirSync(join(shop.folder, '../other'))).toEqual(['theirs.json']);
    expect(shop.read('../other/theirs.json')).toBe('theirs');
  },
);

test('a link within the repository is followed, and none beside the file', async () => {
  shop.write('shared/servers.json', '{"more":1}');
  shop.write('web/index.html', '');
  shop.write('../theirs', 'theirs');
  symlinkSync('../shared/servers.json', join(shop.folder, 'web/.mcp.json'));
  symlinkSync('../../theirs', join(shop.folder, 'shared/servers.json.new'));
  await writeAgentFiles(join(shop.folder, 'web'), TOOLS);
  expect(json('web/.mcp.json')).toEqual({ mcpServers: { tallowmere: TOOLS }, more: 1 });
  expect(shop.read('../theirs')).toBe('theirs');
});
