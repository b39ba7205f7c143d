import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { findMcpServerPath } from './findMcpServerPath.ts';

test("the program's own server comes before one among the repositories", () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const folder = mkdtempSync(join(tmpdir(), 'server-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const find = () => findMcpServerPath(join(folder, 'resources/app.asar'), folder);
  const paths = [
    'tallowmere/tlmr-desktop/claude-mcp/server.cjs',
    'tlmr-desktop/claude-mcp/server.cjs',
    'resources/claude-mcp/server.cjs',
    'resources/app.asar/claude-mcp/server.cjs',
  ].map((path) => join(folder, path));
  expect(find()).toBe(paths.at(-1));
  for (const path of paths) {
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(path, '');
    expect(find()).toBe(path);
  }
});
